// A board of all kinds at level 20, with all their abilities.
#include "Cost.h"
#include "app/Game.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"
#include "battle/shop/UIOptionItem.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/ConfigManager.h"
#include "toolkit/EzPool.h"
#include "trial/ProvingGround.h"
#include "units/BulletBase.h"
#include "units/UnitBase.h"
#include "units/towers/FireEntity.h"

namespace {

class AllKindsBattle : public ProvingGround {
public:
    explicit AllKindsBattle(int enemies) : ProvingGround(20), _towers(BuyAllKinds()), _enemies(enemies) {
        TimeManager::Instance()->SetDoubleSpeedState(true);
    }

    // Those whom the towers finish outright are replaced. One more gets a status, so that all of them are about.
    void Step() {
        const auto& enemies = EnemyManager::Instance()->AliveEnemyList;
        while (std::ssize(enemies) < _enemies) Send({Random::Between(-4.2f, 4.2f), Random::Between(5.f, 13.f)}, 1e7f);
        Afflict(*enemies[static_cast<size_t>(Random::Below(_enemies))]);
        for (size_t i = 0; i < _towers.size(); ++i)
            if ((_frame + i) % FramesAPass == 0) Charge(*_towers[i]);
        ++_frame;
        Frame(1.f / 60);
    }

    void PlayWave() {
        for (int i = 0; i < 300; ++i) Step();
        EndWave();
        StartWave();
    }

private:
    static constexpr size_t FramesAPass = 20;  // of each tower

    void Afflict(EnemyEntity& enemy) const {
        switch (_frame % 6) {
        case 0: return enemy.Freeze(2);
        case 1: return enemy.Stun(2);
        case 2: return enemy.Glued(2);
        case 3: return enemy.Invert(5);
        case 4: return enemy.MarkToExplodeOnDeath(1, 1, true, {});
        default: return FireEntity::Ignite(enemy, 1);
        }
    }

    std::vector<Ref<UnitBase>> _towers;
    int _enemies;
    size_t _frame = 0;
};

double ObjectsFrom(const SceneObject& object) {
    double count = 1;
    for (const auto& child : object.Children()) count += ObjectsFrom(*child);
    return count;
}

// Neither pools, which keep all that they have ever made, nor the shop's slots, whose offers differ by chance.
double ObjectsOutsidePools(const SceneObject& object) {
    if (object.Get<EzPoolObject>() || object.Get<UIOptionItem>()) return 0;
    double count = 1;
    for (const auto& child : object.Children()) count += ObjectsOutsidePools(*child);
    return count;
}

// On all that comes from pools, and on what that listens to.
double HandlersIn(SceneObject& root) {
    size_t count = GameManager::OnWaveEndEvent.Count() + GameManager::OnGameStateChangeEvent.Count();
    for (const EnemyEntity* enemy : root.GetAllInChildren<EnemyEntity>(false))
        count += enemy->OnDeathEvent.Count() + enemy->OnLifeEndEvent.Count() + enemy->OnFrozenStateChangeEvent.Count();
    for (const BulletBase* bullet : root.GetAllInChildren<BulletBase>(false))
        count += bullet->OnHitSuccess.Count() + bullet->ReturningToPool.Count();
    return static_cast<double>(count);
}

}

FrameCost AllKindsFrame() {
    const Log::Capture quiet;
    OpenContent();
    ConfigManager::LoadAll();
    AllKindsBattle battle(300);
    for (int i = 0; i < 600; ++i) battle.Step();  // until the pools are full
    return CostOfFrames(600, [&] { battle.Step(); });
}

Growth GrowthOverWaves() {
    OpenContent();
    ConfigManager::LoadAll();
    AllKindsBattle battle(40);
    const auto sizeAfter = [&](int waves) {
        double outsidePools = INFINITY;  // the least of the last waves: after any one, a shot may still be flying
        for (int left = waves; left > 0; --left) {
            const Log::Capture quiet;
            battle.PlayWave();
            if (left <= 5) outsidePools = std::min(outsidePools, ObjectsOutsidePools(battle.Root()));
        }
        return Growth{ObjectsFrom(battle.Root()), HandlersIn(battle.Root()), HeapBytes(), outsidePools};
    };
    const Growth early = sizeAfter(10), late = sizeAfter(90);
    return {PercentMore(early.objects, late.objects), PercentMore(early.handlers, late.handlers),
            PercentMore(early.memory, late.memory), PercentMore(early.outsidePools, late.outsidePools)};
}
