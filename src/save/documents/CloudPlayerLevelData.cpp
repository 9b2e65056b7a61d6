#include "save/documents/CloudPlayerLevelData.h"
#include "config/ConfigManager.h"
#include "config/tables/ProgressTables.h"
#include "core/EventDispatcher.h"
#include "roster/PlayerLevelManager.h"
#include "roster/RosterEvents.h"
#include "roster/UnitDataManager.h"
#include "save/documents/CloudUnitData.h"
#include "toolkit/Counters.h"
#include "units/data/UnitData.h"

constexpr int HighestStoredPlayerLevel = 9999;

void CloudPlayerLevelData::Describe(Description& player) {
    player.FieldNamed<&CloudPlayerLevelData::Level>("pl_lv");
    player.FieldNamed<&CloudPlayerLevelData::Exp>("pl_exp");
}

void CloudPlayerLevelData::BringIntoRange() {
    Level = std::clamp(Level, 1, HighestStoredPlayerLevel);
    Exp = std::max(Exp, 0);
}

void CloudPlayerLevelData::AddExp(int exp) {
    if (exp <= 0) return;
    CountUp(Exp, exp);
    Save();
    EventDispatcher::DispatchEvent(PlayerExpAddEvent{exp});
}

bool CloudPlayerLevelData::LevelUp() {
    if (!PlayerLevelManager::CanLevelUp(Level, Exp)) return false;
    Exp -= PlayerLevelManager::GetExpRequired(Level);
    ++Level;
    Save();
    EventDispatcher::DispatchEvent(PlayerLevelUpEvent{});
    return true;
}

void CloudPlayerLevelData::UpdateLevel() {
    const auto* roster = UnitDataManager::Instance();
    if (!roster || Level != 1 || Exp != 0) return;
    int earned = 0;
    for (const Ref<UnitData>& unit : roster->GetUnlockedUnits())
        for (int level = std::max(unit->StartingLevel(), 1); level < roster->GetUnitLevelNo(*unit); ++level)
            earned += CloudUnitData::GetPlayerLevelExpByUnitUpgrade(level, unit->rarityType);
    AddExp(earned);
}

Dictionary<PlayerLevelAttributeType, float> CloudPlayerLevelData::GetAttributeBonus() const {
    Dictionary<PlayerLevelAttributeType, float> bonus;
    for (int level = 1; level < Level; ++level) {
        const PlayerLevelConfig* row = ConfigManager::FindRow<PlayerLevelConfigTable>(level);
        if (!row) break;
        for (const auto& [attribute, value] : row->AttributeBonus)
            bonus[static_cast<PlayerLevelAttributeType>(attribute)] += value;
    }
    return bonus;
}

float CloudPlayerLevelData::GetAttributeBonus(PlayerLevelAttributeType attribute) const {
    return GetAttributeBonus()[attribute];
}
