/*
 * Registers the roster's types with Content and gives reward items a way to find a unit's icon,
 * null without a manager or a matching unit.
 */
#include "roster/Roster.h"
#include "roster/PlayerUnitUsageManager.h"
#include "roster/UnitDataManager.h"
#include "roster/UnitStats.h"
#include "units/UnitData.h"

static Sprite* IconOfUnit(int id) {
    const auto* manager = UnitDataManager::Instance();
    const UnitData* unit = manager ? manager->GetUnitData(id) : nullptr;
    return unit ? unit->Icon.Get() : nullptr;
}

void RegisterRoster() {
    Content::Register<PlayerUnitUsageManager, StatData, UnitDataManager>();
    RewardItemBase::UnitIcon = IconOfUnit;
}
