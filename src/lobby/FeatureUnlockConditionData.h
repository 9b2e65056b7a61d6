#pragma once
#include "assets/Content.h"
#include "config/Mentions.h"

enum class FeatureUnlockType { Fund, Offline, Artifact, ChestPity, BattlePass, NewbieSevenDay };

// When a feature of the lobby opens: at a player level while those are on, otherwise at a place in the campaign.
// Remote values may change it when the game starts.
class FeatureUnlockConditionData : public Asset {
public:
    static void Describe(Description& condition);
    virtual bool IsConditionMet() const;
    int GetUnlockLevelFromFunctionUnlockConfig() const;  // 0: no player level opens it

    int ChapterIndex = 0, StageIndex = 0;
    int AttemptCount = 0;         // defeats in a row that open it at that very stage; later stages need none
    bool CheckSecondDay = false;  // not on the first day of playing
    bool HideUnlock = false;      // its entry never shows, locked or open
    RowOf<struct FunctionUnlockConfig> FunctionUnlockConfigId;

private:
    std::optional<bool> TryGetExperienceOrbUnlockResult() const;  // empty where player levels don't decide
    virtual bool IsPlaceReached(int chapter, int stage) const;
};

// These four open at the place that their feature's constants name.

class ArtifactFeatureUnlockConditionData : public FeatureUnlockConditionData {
    bool IsPlaceReached(int chapter, int stage) const override;
};
class BattlePassFeatureUnlockConditionData : public FeatureUnlockConditionData {
    bool IsPlaceReached(int chapter, int stage) const override;
};
class ChestPityFeatureUnlockConditionData : public FeatureUnlockConditionData {
    bool IsPlaceReached(int chapter, int stage) const override;
};
class NewbieSevenDayUnlockConditionData : public FeatureUnlockConditionData {
    bool IsPlaceReached(int chapter, int stage) const override;
};

// Never met while the fund is switched off.
class FundFeatureUnlockConditionData : public FeatureUnlockConditionData {
public:
    bool IsConditionMet() const override;
};
