#pragma once
#include "core/Singletons.h"
#include "save/backend/IDataConfigurator.h"

// What the account's screens are asked for, through the EventDispatcher.
struct AccountChoiceWantedEvent {
    const std::vector<const ServerBaseData*>& otherData;
    Callback<AccountMergeOption> closeCallback;
};
struct RestartWantedEvent {};

// Knows which documents the game keeps.
class CloudDataManager : public Singleton<CloudDataManager>, public IDataConfigurator {
public:
    // For a world without the game's start, as tools and tests make it: empty documents, of which nothing is kept.
    static void StartUnsaved();

    void InstallData(NakamaManager& documents) override;
    void OpenCloudSaveSelectAccountPopUp(const std::vector<const ServerBaseData*>& otherData,
                                         Callback<AccountMergeOption> closeCallback) override;
    void ReloadGame() override;
    void OnDataLoaded(bool) override {}
};
