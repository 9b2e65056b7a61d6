#pragma once
#include "scene/SceneObject.h"
#include "toolkit/Callback.h"
#include "tween/Tween.h"

// The player's account and saved progress. Nobody can sign in yet.
class NakamaManager : public Component {
public:
    static NakamaManager* Instance() { return _instance; }

    // Calls back once the first sign-in has ended, whether it succeeded or not.
    void StartServer(const Callback<>& onInitComplete) { AfterReal(0, onInitComplete); }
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
