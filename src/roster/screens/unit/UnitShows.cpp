#include "roster/screens/unit/UnitShows.h"
#include "config/tables/UnitTables.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "toolkit/Texts.h"
#include "units/data/UnitData.h"

constexpr int MinPlayerExpFlyCount = 3, MaxPlayerExpFlyCount = 20, PlayerExpPerFlyItem = 20;

std::string UnitShows::LockNote(const UnitData& unit) {
    switch (unit.ConfigInfo().UnlockType) {
    case HeroConfig::FromChest: return Translated("Unit.ChestUnlock");
    case HeroConfig::InEvent: return Translated("Unit.EventUnlock");
    default: return Text(Translated("l.unlocks.at.chapter"), " ", std::max(unit.UnlockChapterIndex() + 1, 1));
    }
}

std::string UnitShows::LevelShort(int level) { return Translated("Unit.LevelShort", {level}); }

int UnitShows::PlayerExpFlyCount(int playerExp) {
    if (playerExp <= 0) return 0;
    return std::clamp((playerExp - 1) / PlayerExpPerFlyItem + 1, MinPlayerExpFlyCount, MaxPlayerExpFlyCount);
}

void UnitShows::Celebrate(const UnitData& unit, const UnitUpgrade::Bought& bought, SceneObject& from) {
    auto* spawner = ItemSpawnerManager::Instance();
    if (const int icons = PlayerExpFlyCount(bought.playerExp); icons > 0 && spawner)
        spawner->SpawnItem(SpawnItemType::PlayerExp, icons, &from);
    if (auto* deck = UIDeckBuildingManager::Instance()) deck->OnUpgradeUnit(unit);
}

void UnitShows::Punch(SceneObject& element, float amount, float seconds) {
    Tweens::CompleteAll(element);
    Tween::PunchScale(element, {amount, amount}, seconds).InRealTime();
}
