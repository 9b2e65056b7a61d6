#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"
#include "battle/WaveManager.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/level/LevelData.h"
#include "config/tables/CampaignTables.h"
#include "core/DeveloperCommand.h"
#include "rewards/ResourceManager.h"

static void AddBall() {
    if (GridManager* board = GridManager::Instance()) board->AddNewBall();
}

// The attempts that are spared would have paid something, too.
static void WinBattle() {
    GameManager* battle = GameManager::Instance();
    if (!battle) return;
    const LevelData* level = LevelProgressManager::Instance()->GetCurrentLevelData();
    if (APSManager* attempts = APSManager::Instance(); level && attempts) {
        const auto& rewards = level->ValueOf(&LevelConfig::RewardList, &LevelData::WinRewardList);
        const int spared = attempts->CalculateAPS() - (attempts->FailCount + 1);
        if (spared > 0 && !rewards.empty() && ResourceManager::Instance())
            ResourceManager::AddResource(ResourceType::Coin_Gold, rewards[0].Amount / 2 * spared,
                                         Transaction::PlacementType::none);
    }
    battle->OnGameEnd(true);
    DeveloperCommand::OnWantsViewEvent.Raise();
}

static void LooseBattle() {
    if (!GameManager::Instance()) return;
    GameManager::Instance()->OnGameEnd(false);
    DeveloperCommand::OnWantsViewEvent.Raise();
}

static void WinWave() {
    EnemyManager* enemies = EnemyManager::Instance();
    WaveManager* waves = WaveManager::Instance();
    if (!enemies || !waves || enemies->AliveEnemyCount() == 0) return;  // only a death ends a wave
    enemies->CanSpawn = false;
    enemies->ClearActiveSpawns();
    waves->RemainingEnemyOnCurrentWave = enemies->AliveEnemyCount();
    const std::vector living(enemies->AliveEnemyList.rbegin(), enemies->AliveEnemyList.rend());
    for (EnemyEntity& enemy : Living(living))
        if (enemy.HittableTarget) enemy.HittableTarget->ReceiveHit({.damage = 1 << 30});
    Tween::Delay(*enemies, 2, [enemies] { enemies->CanSpawn = true; });
}

static void SetGameSpeed(float speed) {
    if (!TimeManager::Instance()) return;
    TimeManager::Instance()->SetSpeedState(speed);
    DeveloperCommand::OnWantsViewEvent.Raise();
}

static void AddCoins() {
    if (CoinManager* coins = CoinManager::Instance()) coins->AddCoin(50);
}

void RegisterBattleCommands() {
    DeveloperCommand::Register({
        {"", "AddBall", AddBall, 'e'},
        {"Battle", "Win Battle", WinBattle, 'w'},
        {"Battle", "Lose Battle", LooseBattle, 'f'},
        {"Battle", "Win Wave", WinWave, 'a'},
        {"Speed", "Set Double Speed", [] { SetGameSpeed(2); }},
        {"Speed", "Set Third Speed", [] { SetGameSpeed(3); }},
        {"Speed", "Set Fifth Speed", [] { SetGameSpeed(5); }},
        {"Resource", "+50 InGameCoin", AddCoins, 'd'},
    });
}
