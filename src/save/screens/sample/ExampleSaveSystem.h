#pragma once
#include "save/backend/IDataConfigurator.h"

// The least that a game needs to use the backend: documents, a way to them, and a configurator.
// `./play --scene BackendSample` shows it at work.

namespace Rampwell::NakamaExample {

struct LevelSaveData : ServerBaseData {
    static void Describe(Description& data);
    int level = 0;
};

struct CurrenciesSaveData : ServerBaseData {
    static void Describe(Description& data);
    int soft = 0;
};

// Before the documents are loaded both numbers are 0.
struct ExampleSaveSystem {
    static int GetCurrentLevel();
    static void SetCurrentLevel(int level);
    static int GetCurrentSoft();
    static void SetCurrentSoft(int soft);
};

}

class ExampleCloudDataConfig : public IDataConfigurator {
public:
    void InstallData(NakamaManager& nakamaManager) override;
    void OpenCloudSaveSelectAccountPopUp(const std::vector<const ServerBaseData*>& otherData,
                                         Callback<AccountMergeOption> closeCallback) override;
    void ReloadGame() override;
    void OnDataLoaded(bool isReloading) override;
};
