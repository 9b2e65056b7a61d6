#include "save/screens/sample/ExampleSaveSystem.h"
#include "save/backend/NakamaManager.h"
#include "save/screens/sample/ExampleScreens.h"

namespace Rampwell::NakamaExample {

void LevelSaveData::Describe(Description& data) { data.Fields<&LevelSaveData::level>(); }
void CurrenciesSaveData::Describe(Description& data) { data.Fields<&CurrenciesSaveData::soft>(); }

template <class T>
static T* GetFromServer() {
    const NakamaManager* backend = NakamaManager::Instance();
    return backend && backend->DatasLoaded() ? &NakamaManager::GetData<T>() : nullptr;
}

template <class T>
static int Get(const T* data, int T::* number) {
    return data ? data->*number : 0;
}

template <class T>
static void Set(int T::* number, int value) {
    T* data = GetFromServer<T>();
    if (!data) return;
    data->*number = value;
    data->Save();
}

int ExampleSaveSystem::GetCurrentLevel() { return Get(GetFromServer<LevelSaveData>(), &LevelSaveData::level); }
void ExampleSaveSystem::SetCurrentLevel(int level) { Set(&LevelSaveData::level, level); }
int ExampleSaveSystem::GetCurrentSoft() { return Get(GetFromServer<CurrenciesSaveData>(), &CurrenciesSaveData::soft); }
void ExampleSaveSystem::SetCurrentSoft(int soft) { Set(&CurrenciesSaveData::soft, soft); }

}

void ExampleCloudDataConfig::InstallData(NakamaManager& nakamaManager) {
    nakamaManager.CreateData<Rampwell::NakamaExample::LevelSaveData>();
    nakamaManager.CreateData<Rampwell::NakamaExample::CurrenciesSaveData>();
}

void ExampleCloudDataConfig::OpenCloudSaveSelectAccountPopUp(const std::vector<const ServerBaseData*>& otherData,
                                                             Callback<AccountMergeOption> closeCallback) {
    using namespace Rampwell::NakamaExample;
    const auto items = [](int level, int soft) {
        return CloudSaveAccountDisplay::Items{{{}, Text("Level ", level)}, {{}, Text("Soft ", soft)}};
    };
    Log::Error("cloud save choice");
    ExampleMainCanvas::Instance()->CloudSaveAccountResolutionPopup->Show(
        items(ExampleSaveSystem::GetCurrentLevel(), ExampleSaveSystem::GetCurrentSoft()),
        items(Get(FirstOf<LevelSaveData>(otherData), &LevelSaveData::level),
              Get(FirstOf<CurrenciesSaveData>(otherData), &CurrenciesSaveData::soft)),
        std::move(closeCallback));
}

void ExampleCloudDataConfig::ReloadGame() { ExampleMainCanvas::Instance()->ShowStartScreen(); }

void ExampleCloudDataConfig::OnDataLoaded(bool isReloading) {
    Log::Info("On Data Loaded, isReloading: ", isReloading ? "True" : "False");
}
