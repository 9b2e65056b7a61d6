#pragma once
#include "assets/Content.h"

struct CampaignPosition {
    int ChapterIndex = 0, StageIndex = 0;
};

// Switches of the whole game, and from which place in the campaign on its features are offered.
// A place is a chapter index and a stage index. Remote values may change some of it when the game starts.
class MasterConfig : public Asset {
public:
    static void Describe(Description& config);
    static MasterConfig& Instance();

    // Whether the player's current battle, or the next one, is at that place or further on.
    static bool IsChapterAndStageConditionMet(int chapterIndex, int stageIndex);
    // Whoever keeps the player's place says it here.
    static inline CampaignPosition (*CurrentPosition)() = [] { return CampaignPosition{}; };

    bool DestroyDebugPanel = false;
    Ref<Asset> CommanderConfig;   // all commanders; CommanderSystem::CommanderConfig::Instance() knows its type
    bool NewSkillSystem = false;  // skills are drawn by weight and grow unit by unit

    int ReviveStartingChapterIndex = 0, ReviveStartingStageIndex = 0;
    bool NewReviveSetup = false;  // the second set of revive prices and amounts of health

    // Of a pack beside the revive, which no screen offers.
    int ReviveIAPOfferStartingChapterIndex = 0, ReviveIAPOfferStartingStageIndex = 0;
    float ReviveShieldDuration = 0, ReviveBoostDuration = 0;  // seconds
    int ReviveExtraBall = 0;

    // Compared with the stage index + 1.
    int RewardMultiplierStartChapterIndex = 2, RewardMultiplierStartStageIndex = 2;
    float RewardMultiplier = 1.5f;                                       // of a run's rewards, for an ad
    int SkillRVStartChapterIndex = 2, SkillRVStartStageIndex = 2;        // skills for an ad
    int ClaimAllRVStartChapterIndex = 1, ClaimAllRVStartStageIndex = 3;  // also redrawing all cards
    int MaxClaimAllCount = 3;                                            // in a run
    int MaxRefreshAllCount = 2;
    int MaxShowSameRVSkillPerLevel = 2;                  // only while NewSkillSystem is off
    int UnitDPSChapterIndex = 0, UnitDPSStageIndex = 0;  // damage a second over placed units
    int StarterPackStartingChapterIndex = 0, StarterPackStartingStageIndex = 0;

    bool GiveGemOnFail = false;  // lost runs pay their gems too; there are no daily logins then
    bool VIPPack = false;

    // Which waves a battle plays; the first one that is on decides.
    bool WaveDefaultLength = false;  // without the extra ones
    bool WaveAllTenLength = false;   // at most ten
    bool WaveLongerLength = false;   // all

    bool ShowDoubleSpeed = false;
    bool DoubleSpeedPanelEnabled = false;  // of a panel that would offer it; the battle has only the button
    int DoubleSpeedLevel = 2;              // the running number of the first stage with it
    int BouncerStartingFillCount = 7;      // passes of a ball until a coin bouncer pays,
    int BouncerMaxFillCount = 7;           // one more each time, up to this
};
