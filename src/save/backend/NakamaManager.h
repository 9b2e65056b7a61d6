#pragma once
#include "save/backend/DataManager.h"
#include "save/backend/IDataConfigurator.h"
#include "scene/SceneObject.h"
#include "toolkit/Callback.h"

// The player's saved progress, and the way to his account. Nobody can sign in yet.
class NakamaManager : public Component {
public:
    static NakamaManager* Instance() { return _instance; }

    // Calls back once all documents are loaded.
    void StartServer(IDataConfigurator& dataConfigurator, const Callback<>& onInitComplete);
    template <std::derived_from<ServerBaseData> T> void CreateData() { _dataManager.AddDataToSystem<T>(); }
    void SavePendingData();                     // at once, instead of within the next 120 frames
    static void SaveNow(ServerBaseData& data);  // before what it was made from is deleted
    std::string UserId() const { return {}; }
    static bool IsLoggedIn() { return false; }  // with an account that other devices share

    // One of the documents, for now: a newer copy may replace it. Throws before the start.
    template <std::derived_from<ServerBaseData> T> static T& GetData() {
        return static_cast<T&>(Document(DescriptionOf<T>()));
    }

private:
    static ServerBaseData& Document(const Description& type);
    void OnWake() override;
    void OnDestroy() override;
    void WriteToLocal();
    void OnFrame() override;

    static inline Ref<NakamaManager> _instance;
    DataManager _dataManager;
};
