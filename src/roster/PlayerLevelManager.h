#pragma once
#include "core/Singletons.h"

// Features that a player level opens, by their rows in FunctionUnlockConfig.
enum class FunctionUnlock { Offline = 2, Artifact, ChestPity, BattlePass };

// A place on the road of levels.
struct PlayerLevelProgress {
    float Ratio() const;  // how full its bar is
    int level = 1;
    int exp = 0, required = 0;  // towards the next one
    bool isLast = false;
};

// The rules of the player's own level. Upgrading units earns experience, and levels raise the units' cap and open
// features. While player levels are off, chapters open the features and the cap is fixed.
class PlayerLevelManager : public Singleton<PlayerLevelManager> {
public:
    static bool IsPlayerLevelOpen();
    static int GetMaxUnitLevel();
    // By its level, and while levels are off by the chapter. While they are on, one that no level opens stays closed.
    static bool IsFeatureOpen(FunctionUnlock feature, int unlockChapterIndex);
    static bool CanOpen(FunctionUnlock feature) { return !IsPlayerLevelOpen() || GetUnlockLevel(feature) > 0; }
    static int GetUnlockLevel(FunctionUnlock feature);  // 0 when no level opens it

    static int GetCurrentLevel();
    static int GetCurrentExp();
    static bool HasLevel(int level);
    static int GetExpRequired(int level);  // to leave it; 0 when it can't be left
    static bool CanLevelUp(int level, int exp);
    static bool CanLevelUp() { return CanLevelUp(GetCurrentLevel(), GetCurrentExp()); }
    static PlayerLevelProgress GetConsumedExpDisplayValue(int level, int exp);  // once all levels that wait are taken
    static PlayerLevelProgress GetConsumedExpDisplayValue() {
        return GetConsumedExpDisplayValue(GetCurrentLevel(), GetCurrentExp());
    }
};
