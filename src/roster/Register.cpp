#include "roster/Register.h"
#include "roster/PlayerUnitUsageManager.h"
#include "roster/UnitDataManager.h"
#include "roster/UnitStats.h"
#include "units/data/UnitData.h"

static Sprite* IconOfUnit(int id) {
    const auto* manager = UnitDataManager::Instance();
    const UnitData* unit = manager ? manager->GetUnitData(id) : nullptr;
    return unit ? unit->Icon.Get() : nullptr;
}

// Each in its folder's Register.cpp.
void RegisterRosterScreens();

void RegisterRoster() {
    RegisterRosterScreens();

    Content::Register<PlayerUnitUsageManager>();
    Content::Register<StatData>();
    Content::Register<UnitDataManager>();
    RewardItemBase::UnitIcon = IconOfUnit;
}
