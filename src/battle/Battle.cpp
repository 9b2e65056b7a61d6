#include "battle/Battle.h"
#include "battle/LevelProgressManager.h"
#include "battle/board/Board.h"
#include "config/MasterConfig.h"

void RegisterBattle() {
    RegisterBoard();
    Content::Register<LevelProgressManager>();
    MasterConfig::CurrentPosition = [] {
        const auto* progress = LevelProgressManager::Instance();
        return progress ? CampaignPosition{progress->CurrentChapterIndex, progress->CurrentStageIndex} : CampaignPosition{};
    };
}
