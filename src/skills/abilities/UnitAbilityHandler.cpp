#include "skills/abilities/UnitAbilityHandler.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "roster/UnitDataManager.h"
#include "skills/abilities/BaseAbilityEntity.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void UnitAbilityHandler::Describe(Description& handler) { handler.Required<&UnitAbilityHandler::UnitCommon>(); }

void UnitAbilityHandler::OnWake() { UnitCommon->PlacableItem->OnPlaceEvent.Add<&UnitAbilityHandler::OnPlace>(this); }

void UnitAbilityHandler::OnPlace() {
    if (!UnitCommon->PlacableItem->IsPurchased) return;
    UnitCommon->PlacableItem->OnPlaceEvent.Remove<&UnitAbilityHandler::OnPlace>(this);
    InitializeAbilities();
}

void UnitAbilityHandler::InitializeAbilities() {
    const UnitData* kind = UnitCommon->UnitData;
    if (!kind || kind->IsSpecial() || !UnitDataManager::Instance()) return;
    if (!ConfigManager::FindRow<HeroConfigTable>(kind->ConfigId)) return;
    const int level = UnitCommon->MetaLevel();
    for (size_t i = 0; i < kind->AbilityEntities.size(); ++i) {
        if (!kind->AbilityEntities[i] || level < kind->AbilityUnlockLevel(i)) continue;
        BaseAbilityEntity& ability = kind->AbilityEntities[i].Make(Object());
        ability.Init(*UnitCommon);
        AllActiveAbilities.emplace_back(ability);
    }
}
