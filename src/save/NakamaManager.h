#pragma once
#include "tween/Tween.h"
#include "scene/SceneObject.h"

// The player's account and saved progress. Nobody can sign in yet.
class NakamaManager : public Component {
public:
    static NakamaManager* Instance() { return _instance; }

    // Calls back once the first sign-in has ended, whether it succeeded or not.
    void StartServer(Tracked* owner, std::function<void()> onInitComplete) { AfterReal(0, nullptr).Then(owner, std::move(onInitComplete)); }
    std::string UserId() const { return {}; }

    template <class T> static T& GetData() {    // one of the documents
        static T data;
        return data;
    }

private:
    void OnWake() override {
        if (_instance) Destroy(Object());
        else _instance = this;
    }
    static inline Ref<NakamaManager> _instance;
};
