#pragma once
#include "save/backend/DataManager.h"
#include "scene/SceneObject.h"
#include "toolkit/Callback.h"

// The player's saved progress, and the way to his account. Nobody can sign in yet.
class NakamaManager : public Component {
public:
    static NakamaManager* Instance() { return _instance; }

    void StartServer(const Callback<>& onInitComplete);  // calls back once all documents are loaded
    void SavePendingData() { _dataManager.Tick(); }      // at once, instead of within the next 120 frames
    static void SaveNow(ServerBaseData& data);           // before what it was made from is deleted
    std::string UserId() const { return {}; }
    static bool IsLoggedIn() { return false; }  // with an account that other devices share

    // One of the documents. Before they are loaded they are a new player's, and nothing of them is kept.
    template <class T> static T& GetData() {
        if constexpr (std::derived_from<T, ServerBaseData>)
            if (_instance) return _instance->_dataManager.GetData<T>();
        static T newPlayers;
        return newPlayers;
    }

private:
    void OnWake() override;
    void OnFrame() override;

    static inline Ref<NakamaManager> _instance;
    DataManager _dataManager;
};
