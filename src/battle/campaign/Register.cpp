#include "battle/campaign/APSManager.h"
#include "battle/campaign/BaseHPDataManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/MasterConfig.h"

void RegisterCampaign() {
    Content::Register<APSManager>();
    Content::Register<LevelProgressManager>();
    Content::Register<BaseHPDataManager>();
    MasterConfig::CurrentPosition = [] {
        const auto* progress = LevelProgressManager::Instance();
        return progress ? CampaignPosition{progress->CurrentChapterIndex, progress->CurrentStageIndex}
                        : CampaignPosition{};
    };
}
