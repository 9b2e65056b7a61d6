#include "battle/Battle.h"
#include "assets/Content.h"
#include "battle/APSManager.h"
#include "battle/CoinManager.h"
#include "battle/DoubleSpeedManager.h"
#include "battle/GameManager.h"
#include "battle/LevelProgressManager.h"
#include "battle/PlacementSystem.h"
#include "battle/PopupInGameManager.h"
#include "battle/TimeManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/TotalDamageCalculator.h"
#include "battle/run/UIGameEnd.h"
#include "battle/run/UIGameEndAnimationEvent.h"
#include "battle/run/UITowerDamageCard.h"
#include "battle/run/UiResumeUnfinishedGame.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "battle/shop/InGameShopConfig.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UIRevive.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "battle/shop/UiItemLockPanel.h"
#include "config/MasterConfig.h"

void RegisterBoard();    // in board/Register.cpp

void RegisterBattle() {
    RegisterBoard();
    Content::Register<APSManager, CoinManager, DoubleSpeedManager, GameManager, LevelProgressManager, PlacementSystem, PopupInGameManager, TimeManager, Wall, WallManager,
                      WaveManager>();
    Content::Register<GameplayBattleProgressSaver, TotalDamageCalculator, UIGameEnd, UIGameEndAnimationEvent, UITowerDamageCard, UiResumeUnfinishedGame>();
    Content::Register<GameplayTutorialManager, InGameShopConfig, InGameShopLogic, InGameUnitPriceConfig, UiBallPurchaseOption, UiItemLockPanel, UIOptionItem,
                      UIOptionPanel, UIRevive>();
    MasterConfig::CurrentPosition = [] {
        const auto* progress = LevelProgressManager::Instance();
        return progress ? CampaignPosition{progress->CurrentChapterIndex, progress->CurrentStageIndex} : CampaignPosition{};
    };
}
