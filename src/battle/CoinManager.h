#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

class Label;

// The coins of one run, with which its shop is paid.
class CoinManager : public SingletonNonpersistent<CoinManager> {
public:
    static void Describe(Description& manager);
    static constexpr float MaxCap = 99999;

    float CurrentCoinAmount() const { return _currentCoinAmount; }
    bool HasCoins(int price) const { return _currentCoinAmount >= static_cast<float>(price); }
    void InItCoinAmount();  // what the run starts with
    void AddCoin(float add);
    void ReduceCoin(float reduce, bool isForced);  // a forced one doesn't count as spending
    // Earned at once; only the counter waits for the icons that fly there.
    void FlyCoin(SceneObject* spawnPoint, float coinAmount, int spawnCount, float radius, float moveTimeMultiplier);
    // Shows gold of the lobby that flies to a reward; the run's coins stay as they are.
    void FlyGoldCoin(SceneObject* spawnPoint, SceneObject* target, int spawnCount, float radius,
                     float moveTimeMultiplier, Callback<> callback);
    void UpdateCoinText();

    Event<float> OnCoinAmountChangeEvent;
    float TotalSpendOnCurrentWave = 0;  // since its shop opened

private:
    void OnStart() override;
    void OnShopShow() { TotalSpendOnCurrentWave = 0; }
    void OnWaveStart();
    void OnWaveEnd();
    void PayBonus(int coins, int mostIcons);

    void Earn(float coins);

    float _currentCoinAmount = 0;
    std::vector<Ref<Label>> _coinTextList;
    Ref<SceneObject> _coinIconTransform;
    Ref<SceneObject> _spawnPoint;  // where bonus coins begin their flight
    Ref<Signal> _coinSfx;
};
