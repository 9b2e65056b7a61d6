/*
 * Answers how far the player has come, which features are open and how high units may rise, from
 * config tables and two saved documents. It changes nothing in either. ExpOrbOpen is the switch:
 * with it on, the player level decides, otherwise a fixed cap and the chapter reached.
 */
#include "roster/PlayerLevelManager.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/ChestTables.h"
#include "config/tables/ProgressTables.h"
#include "config/tables/UnitTables.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudPlayerLevelData.h"

float PlayerLevelProgress::Ratio() const {
    if (isLast || required <= 0) return 1;
    // Experience that waits to be taken can exceed the requirement, so 150 of 100 shows a full
    // bar, not one and a half.
    return std::clamp(static_cast<float>(exp) / static_cast<float>(required), 0.f, 1.f);
}

bool PlayerLevelManager::IsPlayerLevelOpen() {
    const auto* constants = ConfigManager::GetConfig<ChapterBoxConst>();
    return constants && constants->ExpOrbOpen;
}

int PlayerLevelManager::GetMaxUnitLevel() {
    if (!ConfigManager::GetConfig<ChapterBoxConst>()) {
        Log::Error("ChapterBoxConst is null");
        return 0;
    }
    if (!IsPlayerLevelOpen()) return ConfigManager::GetConfig<CommonConst>()->UnitMaxLevelValue;
    const int level = GetCurrentLevel();
    if (const PlayerLevelConfig* row = ConfigManager::FindRow<PlayerLevelConfigTable>(level)) return row->UnitMaxLevel;
    Log::Error("Cannot find player level config for level ", level);
    // A level without a row falls back to the number of cost rows, or to 0 without that table.
    const auto* costs = ConfigManager::GetConfig<HeroLevelCostConfigTable>();
    return costs ? costs->GetRowCount() : 0;
}

int PlayerLevelManager::GetUnlockLevel(FunctionUnlock feature) {
    const auto* row = ConfigManager::FindRow<FunctionUnlockConfigTable>(static_cast<int>(feature));
    return row ? std::max(row->UnlockLevel, 0) : 0;
}

bool PlayerLevelManager::IsFeatureOpen(FunctionUnlock feature, int unlockChapterIndex) {
    // CanOpen has to be asked as well: a feature that no level opens has unlock level 0, which any
    // player level would reach.
    if (IsPlayerLevelOpen()) return CanOpen(feature) && GetCurrentLevel() >= GetUnlockLevel(feature);
    return NakamaManager::GetData<CloudChapterData>().ChapterIndex >= unlockChapterIndex;
}

int PlayerLevelManager::GetCurrentLevel() { return NakamaManager::GetData<CloudPlayerLevelData>().GetPlayerLevel(); }
int PlayerLevelManager::GetCurrentExp() { return NakamaManager::GetData<CloudPlayerLevelData>().Exp; }
bool PlayerLevelManager::HasLevel(int level) { return ConfigManager::FindRow<PlayerLevelConfigTable>(level); }

int PlayerLevelManager::GetExpRequired(int level) {
    const PlayerLevelConfig* row = ConfigManager::FindRow<PlayerLevelConfigTable>(level);
    return row ? std::max(row->ExpRequired, 0) : 0;
}

bool PlayerLevelManager::CanLevelUp(int level, int exp) {
    const int required = GetExpRequired(level);
    // The test for a positive requirement also lets the loop in GetConsumedExpDisplayValue end, as
    // each step then uses up experience.
    return required > 0 && exp >= required && HasLevel(level + 1);
}

PlayerLevelProgress PlayerLevelManager::GetConsumedExpDisplayValue(int level, int exp) {
    // The cost is that of the level being left, so it is subtracted before the level rises. If
    // levels 1 and 2 cost 100 and 150, then level 1 with 270 becomes level 3 with 20, provided
    // level 3 costs more than 20.
    for (; CanLevelUp(level, exp); ++level) exp -= GetExpRequired(level);
    return {level, exp, GetExpRequired(level), !HasLevel(level + 1)};
}
