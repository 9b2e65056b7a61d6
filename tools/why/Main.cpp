// Says how far a tower's shot comes: why KIND
#include "app/Game.h"
#include "combat/HittableTarget.h"
#include "combat/RPGBullet.h"
#include "combat/enemies/EnemyEntity.h"
#include "config/ConfigManager.h"
#include "store/DataFolder.h"
#include "store/ScratchFolder.h"
#include "trial/ProvingGround.h"
#include "units/BulletBase.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"
#include <cstdio>
#include <set>

struct Ledger : Tracked {
    void Full() { ++full; }
    void Fired() { ++fired; }
    void Told() { ++told; }
    void Hit(const HitData& hit, HitOutcome outcome) {
        ++outcomes[outcome];
        if (outcome == HitOutcome::Hurt) damage += hit.damage;
    }
    int full = 0, fired = 0, told = 0;
    std::map<HitOutcome, int> outcomes;
    float damage = 0;
};

int main(int count, char** words) {
    const ScratchFolder folder;
    DataFolder::Open(folder.Path());
    RegisterGame();
    OpenContent();
    ConfigManager::LoadAll();
    ProvingGround ground;
    UnitBase& tower = ProvingGround::Buy(count > 1 ? words[1] : "Turret", 2, 3);
    Ledger ledger;
    tower.CompletedFill.Add<&Ledger::Full>(&ledger);
    tower.Activated.Add<&Ledger::Fired>(&ledger);
    tower.UnitCommon->OnHitEnemyEvent.Add<&Ledger::Told>(&ledger);
    EnemyEntity& enemy = ground.Put({0, 7}, 1e6f);
    enemy.HittableTarget->OnHitEvent.Add<&Ledger::Hit>(&ledger);
    std::set<const void*> shots;
    for (int i = 0; i < 5; ++i) {
        ground.Fill(tower);
        for (int frame = 0; frame < 150; ++frame) {
            ground.Frame(ProvingGround::FrameSeconds);
            const auto out = ground.Root().GetAllInChildren<RPGBullet>();
            for (RPGBullet& shot : Living(out)) shots.insert(&shot);
            const auto thrown = ground.Root().GetAllInChildren<BulletBase>();
            for (BulletBase& shot : Living(thrown)) shots.insert(&shot);
        }
    }
    std::printf("damage of a shot %g, target %s\n", tower.Damage(), Printed(tower.UnitData()->TargetType()).c_str());
    std::printf("full %d, fired %d, shots seen %zu, hits told to it %d", ledger.full, ledger.fired, shots.size(),
                ledger.told);
    for (const auto& [outcome, hits] : ledger.outcomes) std::printf(", %s %d", Printed(outcome).c_str(), hits);
    std::printf(", damage %g\n", ledger.damage);
}
