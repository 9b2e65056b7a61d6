#include "config/MasterConfig.h"
#include "config/SharedAsset.h"

void MasterConfig::Describe(Description& config) {
    using Master = MasterConfig;
    config.Fields<
        &Master::DestroyDebugPanel, &Master::CommanderConfig, &Master::NewSkillSystem,
        &Master::ReviveStartingChapterIndex, &Master::ReviveStartingStageIndex,
        &Master::ReviveIAPOfferStartingChapterIndex, &Master::ReviveIAPOfferStartingStageIndex,
        &Master::ReviveShieldDuration, &Master::ReviveBoostDuration, &Master::ReviveExtraBall, &Master::NewReviveSetup,
        &Master::RewardMultiplierStartChapterIndex, &Master::RewardMultiplierStartStageIndex, &Master::RewardMultiplier,
        &Master::SkillRVStartChapterIndex, &Master::SkillRVStartStageIndex, &Master::ClaimAllRVStartChapterIndex,
        &Master::ClaimAllRVStartStageIndex, &Master::MaxClaimAllCount, &Master::MaxRefreshAllCount,
        &Master::MaxShowSameRVSkillPerLevel, &Master::UnitDPSChapterIndex, &Master::UnitDPSStageIndex,
        &Master::StarterPackStartingChapterIndex, &Master::StarterPackStartingStageIndex, &Master::GiveGemOnFail,
        &Master::VIPPack, &Master::WaveDefaultLength, &Master::WaveAllTenLength, &Master::WaveLongerLength,
        &Master::ShowDoubleSpeed, &Master::DoubleSpeedPanelEnabled, &Master::DoubleSpeedLevel,
        &Master::BouncerStartingFillCount, &Master::BouncerMaxFillCount>();
}

MasterConfig& MasterConfig::Instance() { return SharedAsset<MasterConfig>("config/MasterConfig"); }

bool MasterConfig::IsChapterAndStageConditionMet(int chapterIndex, int stageIndex) {
    const CampaignPosition current = CurrentPosition();
    return current.ChapterIndex > chapterIndex ||
           (current.ChapterIndex == chapterIndex && current.StageIndex >= stageIndex);
}
