#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "config/level/LevelData.h"
#include "config/tables/CampaignTables.h"
#include "roster/ArtifactManager.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/rewards/UIItemSpawner.h"
#include "ui/Graphic.h"

constexpr int MostIcons = 10;

void CoinManager::Describe(Description& manager) {
    manager.Fields<&CoinManager::_coinTextList, &CoinManager::_coinIconTransform, &CoinManager::_spawnPoint,
                   &CoinManager::_coinSfx>();
}

void CoinManager::OnStart() {
    GameManager::OnShopShowEvent.Add<&CoinManager::OnShopShow>(this);
    GameManager::OnWaveStartEvent.Add<&CoinManager::OnWaveStart>(this);
    GameManager::OnWaveEndEvent.Add<&CoinManager::OnWaveEnd>(this);
}

static int StartingCoins() {
    return LevelProgressManager::Instance()->GetCurrentLevelData()->ValueOf(&LevelConfig::InitialCoinAmount,
                                                                            &LevelData::InitialCoinAmount);
}

void CoinManager::InItCoinAmount() {
    const GameplayBattleProgressSaver& saved = *GameManager::Instance()->GameplayBattleProgressSaver.Get();
    const bool isResumed = saved.IsPreviousSavedGameAvailable();
    if (!GameplayTutorialManager::IsTutorialLevel())
        AddCoin(isResumed ? saved.GetCoinAmount() : static_cast<float>(StartingCoins()));
    const int bonus = ArtifactManager::Instance().GetArtifactValue(Artifacts::StartCoins);
    if (!isResumed && bonus != 0) AfterReal(1.5f, [this, bonus] { PayBonus(bonus, bonus); });
}

void CoinManager::OnWaveStart() {
    const int coins =
        ArtifactManager::Instance().GetArtifactValue(Artifacts::Interest) * static_cast<int>(_currentCoinAmount / 10);
    PayBonus(coins, MostIcons);
}

void CoinManager::OnWaveEnd() {
    PayBonus(ArtifactManager::Instance().GetArtifactValue(Artifacts::WaveEndCoins), MostIcons);
}

void CoinManager::PayBonus(int coins, int mostIcons) {
    if (coins != 0) FlyCoin(_spawnPoint, static_cast<float>(coins), std::min(coins, mostIcons), 20, 1);
}

// Kills pay shares of coins, whose sum may miss a whole one by its last digits.
static float WithoutDrift(float coins) {
    return std::abs(coins - std::round(coins)) < 0.002f ? std::round(coins) : coins;
}

void CoinManager::Earn(float coins) {
    _currentCoinAmount = std::clamp(WithoutDrift(_currentCoinAmount + coins), 0.f, MaxCap);
}

void CoinManager::AddCoin(float add) {
    Earn(add);
    UpdateCoinText();
}

void CoinManager::ReduceCoin(float reduce, bool isForced) {
    if (!isForced) TotalSpendOnCurrentWave += reduce;
    AddCoin(-reduce);
}

void CoinManager::UpdateCoinText() {
    for (Label& counter : Living(_coinTextList))
        counter.text = VNTExtension::ToStringShort(std::floor(_currentCoinAmount));
    OnCoinAmountChangeEvent.Raise(_currentCoinAmount);
}

static void Fly(SceneObject* from, SceneObject* to, const ItemBatch& icons) {
    if (UIItemSpawner* spawner = UIItemSpawner::Instance()) spawner->SpawnStuffV2(from, to, icons);
    else icons.onComplete();
}

void CoinManager::FlyCoin(SceneObject* spawnPoint, float coinAmount, int spawnCount, float radius,
                          float moveTimeMultiplier) {
    Earn(coinAmount);
    const auto arrive = [this] {
        UpdateCoinText();
        Emit(_coinSfx);
        if (!_coinIconTransform) return;
        Tweens::CompleteAll(*_coinIconTransform);
        Tween::PunchScale(*_coinIconTransform, {0.15f, 0.15f}, 0.2f, 1);
    };
    Fly(spawnPoint, _coinIconTransform,
        {.type = SpawnItemType::InGameCurrency,
         .amount = spawnCount,
         .radius = radius,
         .moveTimeMultiplier = moveTimeMultiplier,
         .onComplete = {this, arrive}});
}

void CoinManager::FlyGoldCoin(SceneObject* spawnPoint, SceneObject* target, int spawnCount, float radius,
                              float moveTimeMultiplier, Callback<> callback) {
    const auto arrive = [this, callback] {
        Emit(_coinSfx);
        callback();
    };
    Fly(spawnPoint, target,
        {.type = SpawnItemType::Coin_Gold,
         .amount = spawnCount,
         .radius = radius,
         .moveTimeMultiplier = moveTimeMultiplier,
         .onComplete = {this, arrive}});
}
