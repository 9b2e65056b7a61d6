#include "save/documents/CloudUnitEquipData.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "store/SaveStore.h"

constexpr const char* OldDeckKey = "EquipedUnitDataListKey";

void CloudUnitEquipData::Describe(Description& deck) {
    deck.FieldNamed<&CloudUnitEquipData::CloudUnitDataConfigList>("ut_eq_d");
}

void CloudUnitEquipData::BringIntoRange() {
    for (const int id : std::exchange(CloudUnitDataConfigList, {})) AddOnce(id);
}

void CloudUnitEquipData::AddOnce(int configId) {
    if (std::ssize(CloudUnitDataConfigList) < UnitDataManager::DeckSize &&
        std::ranges::count(CloudUnitDataConfigList, configId) == 0)
        CloudUnitDataConfigList.push_back(configId);
}

void CloudUnitEquipData::UpdateLocalData() {
    const auto* heroes = ConfigManager::GetConfig<HeroConfigTable>();
    if (!heroes) return;
    if (std::erase_if(CloudUnitDataConfigList, [heroes](int id) { return !heroes->Has(id); })) Save();

    if (NakamaManager::IsLoggedIn() || !SaveStore::Exists(OldDeckKey)) return;
    const auto oldDeck = SaveStore::Load<std::vector<int>>(OldDeckKey);
    for (const int uniqueId : oldDeck)
        for (const HeroConfig& hero : heroes->Rows())
            if (hero.UniqueId == uniqueId) AddOnce(hero.Id);
    if (!oldDeck.empty()) NakamaManager::SaveNow(*this);
    SaveStore::Delete(OldDeckKey);
}

const std::vector<int>& CloudUnitEquipData::GetEauipedUnitDataList() {
    const auto* heroes = ConfigManager::GetConfig<HeroConfigTable>();
    if (CloudUnitDataConfigList.empty() && heroes) {
        for (const HeroConfig& hero : heroes->Rows())
            if (hero.UnlockChapterIndex < 0) CloudUnitDataConfigList.push_back(hero.Id);
        Save();
    }
    return CloudUnitDataConfigList;
}

void CloudUnitEquipData::SaveEquipList(std::vector<int> equipList) {
    CloudUnitDataConfigList = std::move(equipList);
    Save();
}
