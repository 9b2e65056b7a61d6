#include "battle/Battle.h"
#include "assets/Content.h"
#include "battle/APSManager.h"
#include "battle/LevelProgressManager.h"
#include "battle/board/Board.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/TotalDamageCalculator.h"
#include "battle/run/UiResumeUnfinishedGame.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "battle/shop/InGameShopConfig.h"
#include "battle/shop/UIRevive.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "config/MasterConfig.h"

void RegisterBattle() {
    RegisterBoard();
    Content::Register<APSManager, LevelProgressManager, GameplayBattleProgressSaver, GameplayTutorialManager, InGameShopConfig, InGameUnitPriceConfig,
                      TotalDamageCalculator, UiBallPurchaseOption, UIRevive, UiResumeUnfinishedGame>();
    MasterConfig::CurrentPosition = [] {
        const auto* progress = LevelProgressManager::Instance();
        return progress ? CampaignPosition{progress->CurrentChapterIndex, progress->CurrentStageIndex} : CampaignPosition{};
    };
}
