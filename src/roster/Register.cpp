/*
 * Makes the roster known to the rest of the program: its developer commands, its screens, the
 * types that Content can create, and the function by which reward items find a unit's icon.
 * RegisterRoster runs all of it.
 */
#include "roster/Register.h"
#include "core/DeveloperCommand.h"
#include "roster/PlayerUnitUsageManager.h"
#include "roster/UnitDataManager.h"
#include "roster/UnitStats.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/ArtifactData.h"
#include "save/documents/CloudUnitData.h"
#include "units/data/UnitData.h"

// Null when there is no manager, or when it has no unit with this id.
static Sprite* IconOfUnit(int id) {
    const auto* manager = UnitDataManager::Instance();
    const UnitData* unit = manager ? manager->GetUnitData(id) : nullptr;
    return unit ? unit->Icon.Get() : nullptr;
}

static void RegisterRosterCommands() {
    constexpr int NewestUnit = 27;
    // NewestUnit is a compile-time constant, so these lambdas can use it without capturing it.
    std::vector<DeveloperCommand> commands{
        {"Unit", "UnlockNewUnit", [] { NakamaManager::GetData<CloudUnitData>().UnlockUnit(NewestUnit); }},
        {"Unit", "UpgradeNewUnit", [] { NakamaManager::GetData<CloudUnitData>().UpgradeLevel(NewestUnit); }},
    };
    // The id is captured by value, because the commands run after this loop has ended.
    for (const int id : {1, 2, 1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009})
        commands.push_back({"ArtifactSystem", Text("ArtifactLevelUp", id),
                            [id] { NakamaManager::GetData<ArtifactData>().LevelUp(id); }, 'l'});
    DeveloperCommand::Register(std::move(commands));
}

// Each in its folder's Register.cpp.
void RegisterRosterScreens();

void RegisterRoster() {
    RegisterRosterCommands();
    RegisterRosterScreens();

    Content::Register<PlayerUnitUsageManager>();
    Content::Register<StatData>();
    Content::Register<UnitDataManager>();
    RewardItemBase::UnitIcon = IconOfUnit;
}
