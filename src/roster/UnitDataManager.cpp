#include "roster/UnitDataManager.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "save/documents/CloudStatsData.h"
#include "units/data/PlacableDataContainer.h"
#include "units/data/UnitData.h"

void UnitDataManager::Describe(Description& manager) { manager.Fields<&UnitDataManager::UnitTemplateContainer>(); }

void UnitDataManager::OnWake() {
    SingletonNonpersistent::OnWake();
    if (UnitTemplateContainer) _allUnitDataList = UnitTemplateContainer->GetAllUnitDataList();
}

UnitData* UnitDataManager::GetUnitData(int configId) const {
    for (UnitData& unit : Living(_allUnitDataList))
        if (unit.ConfigId == configId) return &unit;
    return nullptr;
}

std::vector<int> UnitDataManager::GetEquipedUnitKeyList() const {
    std::vector<int> ids;
    if (const auto* heroes = ConfigManager::GetConfig<HeroConfigTable>())
        for (const HeroConfig& hero : heroes->Rows())
            if (hero.UnlockChapterIndex < 0) ids.push_back(hero.Id);
    return ids;
}

std::vector<Ref<UnitData>> UnitDataManager::GetEquipedUnitDataList() const {
    std::vector<Ref<UnitData>> deck;
    for (const int id : GetEquipedUnitKeyList())
        if (UnitData* unit = GetUnitData(id)) deck.emplace_back(unit);
    return deck;
}

StatEnum UnitDataManager::GetStatEnmuByConfigIdAndStatType(int configId, UnitStatType type) const {
    const UnitData* unit = GetUnitData(configId);
    const int rarity = unit ? static_cast<int>(unit->rarityType) : -1;
    if (rarity < 0 || rarity > 5) return StatEnum::None;
    switch (type) {
    case UnitStatType::Trigger: return static_cast<StatEnum>(static_cast<int>(StatEnum::HeroTriggerGreen) + rarity);
    case UnitStatType::Damage: return static_cast<StatEnum>(static_cast<int>(StatEnum::HeroDamageGreen) + rarity);
    case UnitStatType::Kill: return static_cast<StatEnum>(static_cast<int>(StatEnum::HeroKillGreen) + rarity);
    }
    return StatEnum::None;
}
