#include "lobby/FeatureUnlockConditionData.h"
#include "battle/campaign/APSManager.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/tables/ChestTables.h"
#include "config/tables/ProgressTables.h"
#include "config/tables/ShopTables.h"
#include "config/tables/TaskTables.h"
#include "rewards/ExperienceOrbManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "save/documents/CloudStatsData.h"
#include "shop/FundManager.h"

void FeatureUnlockConditionData::Describe(Description& condition) {
    using Self = FeatureUnlockConditionData;
    condition.Fields<&Self::ChapterIndex, &Self::StageIndex, &Self::AttemptCount, &Self::CheckSecondDay,
                     &Self::HideUnlock, &Self::FunctionUnlockConfigId>();
}

bool FeatureUnlockConditionData::IsConditionMet() const {
    if (const std::optional<bool> byLevel = TryGetExperienceOrbUnlockResult()) return *byLevel;
    const CampaignPosition position = MasterConfig::CurrentPosition();
    return IsPlaceReached(position.ChapterIndex, position.StageIndex);
}

int FeatureUnlockConditionData::GetUnlockLevelFromFunctionUnlockConfig() const {
    if (FunctionUnlockConfigId <= 0) return 0;
    const auto* row = ConfigManager::FindRow<FunctionUnlockConfigTable>(FunctionUnlockConfigId);
    return row ? std::max(row->UnlockLevel, 0) : 0;
}

std::optional<bool> FeatureUnlockConditionData::TryGetExperienceOrbUnlockResult() const {
    const int level = GetUnlockLevelFromFunctionUnlockConfig();
    if (level == 0 || !ExperienceOrbManager::Instance().CheckExperienceOrbOpen()) return std::nullopt;
    return NakamaManager::GetData<CloudPlayerLevelData>().Level >= level;
}

bool FeatureUnlockConditionData::IsPlaceReached(int chapter, int stage) const {
    if (CheckSecondDay && NakamaManager::GetData<CloudStatsData>().GetTotalLoginDay() < 2) return false;
    if (chapter != ChapterIndex) return chapter > ChapterIndex;
    if (stage != StageIndex) return stage > StageIndex;
    const APSManager* attempts = APSManager::Instance();
    return (attempts ? attempts->FailCount : 0) >= AttemptCount;
}

bool ArtifactFeatureUnlockConditionData::IsPlaceReached(int chapter, int) const {
    return chapter >= ConfigManager::GetConfig<ArtifactConst>()->UnlockChapter;
}

bool BattlePassFeatureUnlockConditionData::IsPlaceReached(int chapter, int) const {
    return chapter >= ConfigManager::GetConfig<BattlePassConst>()->UnlockChapter;
}

bool ChestPityFeatureUnlockConditionData::IsPlaceReached(int chapter, int) const {
    return chapter >= ConfigManager::GetConfig<ChestPityConst>()->UnlockChapter;
}

bool NewbieSevenDayUnlockConditionData::IsPlaceReached(int chapter, int stage) const {
    const auto& event = *ConfigManager::GetConfig<NewbieSevenDayTaskConst>();
    return std::pair(chapter, stage) >= std::pair(event.SdNuUnlockChapter, event.SdNuUnlockChapterIndex);
}

bool FundFeatureUnlockConditionData::IsConditionMet() const {
    return FundManager::Instance().IsEnabled() && FeatureUnlockConditionData::IsConditionMet();
}
