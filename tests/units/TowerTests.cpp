/*
 * Checks the towers on a small board with a fixed table, where 3 balls fill any of them and a hit
 * does 10 damage. A case places units through Battlefield, charges them ball by ball and lets time
 * run. PutEnemy sets up bare targets whose HitDiary notes each hit, and Watch attaches the same
 * diary to a tower to count what it is told. Settings in MasterConfig and scripted random numbers
 * are shared between tests, so a case that changes them puts them back.
 */
#include "Battlefield.h"
#include "base/Random.h"
#include "battle/CoinManager.h"
#include "battle/WallManager.h"
#include "battle/campaign/BaseHPDataManager.h"
#include "combat/HittableTarget.h"
#include "combat/RPGCollider.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/MasterConfig.h"
#include "units/BounceShape.h"
#include "units/towers/Shooters.h"
#include "units/towers/WoodLogger.h"
#include <doctest/doctest.h>

// Remembers the hits of one enemy, or what a tower hears of its own.
struct HitDiary : Component {
    void OnGotHit(const HitData& hit) { hits.push_back(hit); }
    void OnHitEnemy() { ++told; }
    float Damage() const {
        float sum = 0;
        for (const HitData& hit : hits) sum += hit.damage;
        return sum;
    }
    std::vector<HitData> hits;
    int told = 0;
};

// Enemies that stand still, and no critical hits.
struct ShootingRange : Battlefield {
    ShootingRange() {
        RunValues::Current().CritChancePercenet.SetValue(0);
        SceneObject& services = Root().AddChild("enemies");
        enemies = services.Add<EnemyManager>();
        enemies->AlertPosition = services.AddChild("alert");
        enemies->AlertPosition->position = {0, 15};
        enemies->TargetPosition = services.AddChild("stop");
        enemies->TargetPosition->position = {0, 3};
    }
    HitDiary& PutEnemy(Vector place) {
        SceneObject& object = Root().AddChild("enemy");
        // Switched off until all is wired together and registered, so that no part starts with its
        // links still empty.
        object.SetActive(false);
        object.position = place;
        auto& target = object.Add<HittableTarget>();
        target.Type = Team::Enemy;
        target.Collider = object.Add<RPGCollider>();
        target.SetMaxHealth(10000);
        target.SetHealthRemaining(10000);
        SceneObject& life = object.AddChild("life");
        life.SetActive(false);  // it neither walks nor reacts
        target.EnemyEntity = life.Add<EnemyEntity>();
        target.EnemyEntity->HittableTarget = target;
        enemies->RegisterEnemy(target.EnemyEntity);
        auto& diary = object.Add<HitDiary>();
        target.OnGotHit.Add<&HitDiary::OnGotHit>(&diary);
        object.SetActive(true);
        return diary;
    }
    HitDiary& Watch(UnitBase& tower) {
        auto& diary = tower.Object().Add<HitDiary>();
        tower.UnitCommon->OnHitEnemyEvent.Add<&HitDiary::OnHitEnemy>(&diary);
        return diary;
    }

    Ref<EnemyManager> enemies;
};

// The hits are counted over both enemies, what the tower is told separately: a bomb harms two at
// once but reports 1, while a boomerang reports each of its 2.
TEST_CASE("each tower hits as it should, and hears of it") {
    // Of two enemies side by side; of bullets that arrive together one counts.
    struct Case {
        std::string tower;
        int hits;
        float knockBack;
        int told;
    };
    for (const auto& [name, hits, knockBack, told] :
         {Case{"Turret", 1, 1, 1}, Case{"BurstShooter", 3, 1, 3}, Case{"MultiShooter", 4, 1, 4}, Case{"Bomb", 2, 1, 1},
          Case{"Boomerang", 2, 1, 2}, Case{"WoodLogger", 2, 0, 2}}) {
        CAPTURE(name);
        ShootingRange range;
        HitDiary &left = range.PutEnemy({-0.1f, 8}), &right = range.PutEnemy({0.1f, 8});
        auto& tower = range.Place<UnitBase>("units/" + name, 2, 2);
        HitDiary& heard = range.Watch(tower);
        if (name == "Boomerang") Random::Script({0.5f, 0.5f, 0.5f, 0.33f});  // across the field's middle
        range.Charge(tower, 3);
        // Steps of a tenth of a second let a bullet travel far in one go, and it still may not
        // skip an enemy or hit it twice.
        range.Run(6, 0.1f);  // as on a slow phone
        Random::Script({});

        CHECK(left.hits.size() + right.hits.size() == static_cast<size_t>(hits));
        CHECK(heard.told == told);
        for (const HitDiary* enemy : {&left, &right})
            for (const HitData& hit : enemy->hits) {
                CHECK(hit.damage == doctest::Approx(10));
                CHECK(hit.knockBack == knockBack);
                CHECK(hit.damagerUnit == tower.UnitCommon);
            }
    }
}

// Three balls fill the bomb tower and the fourth finds no enemy, so the charge is kept. With an
// enemy there, one ball sets it off. That bomb misses because the enemy is moved away, and the
// next one must report 1 hit, with nothing carried over from the miss.
TEST_CASE("without an enemy a tower keeps its charge, and a bomb that hit nobody brings nothing into its next flight") {
    ShootingRange range;
    auto& tower = range.Place<UnitBase>("units/Bomb", 2, 2);
    range.Charge(tower, 4);
    CHECK(tower.IsReady());

    HitDiary& enemy = range.PutEnemy({0, 8});
    HitDiary& heard = range.Watch(tower);
    range.Charge(tower, 1);
    CHECK(!tower.IsReady());
    enemy.Object().position = {3, 12};
    range.Run(4);
    CHECK(heard.told == 0);
    range.Charge(tower, 3);
    range.Run(4);
    CHECK(heard.told == 1);
}

// The tower is destroyed right after its shot. The shot must finish its flight and hit once, and
// afterwards there may be no bullet left, not even a switched-off one.
TEST_CASE("what is thrown still hits when its tower is gone, and leaves nothing behind") {
    for (const std::string name : {"Bomb", "Boomerang", "WoodLogger"}) {
        CAPTURE(name);
        ShootingRange range;
        const HitDiary& enemy = range.PutEnemy({0, 8});
        auto& tower = range.Place<UnitBase>("units/" + name, 2, 2);
        if (name == "Boomerang") Random::Script({0.5f, 0.5f, 0.5f, 0.33f});
        range.Charge(tower, 3);
        Destroy(tower.Object());  // merged or sold after the wave's last shot
        range.Run(6);
        Random::Script({});
        CHECK(enemy.hits.size() == 1);
        CHECK(!range.Root().GetInChildren<BulletBase>(false));
    }
}

// The absorber is marked dead only after the bomb has been fired at it. Alive, it spares the enemy
// beside it; dead, it lets the bomb explode and the neighbour is hit once.
TEST_CASE("an absorber swallows the bomb that was meant for it, unless it is dead by then") {
    for (const bool isDead : {false, true}) {
        ShootingRange range;
        auto& absorber = *Content::Get<TemplateFile>("combat/enemies/Absorber")->Make(range.Root()).Get<EnemyEntity>();
        absorber.Object().SetWorldPosition({0, 8});
        range.enemies->RegisterEnemy(&absorber);
        const HitDiary& beside = range.PutEnemy({0.5f, 8});
        auto& tower = range.Place<UnitBase>("units/Bomb", 2, 2);
        range.Charge(tower, 3);
        absorber.IsDead = isDead;
        range.Run(2);
        CHECK(beside.hits.size() == (isDead ? 1 : 0));
    }
}

TEST_CASE("a great bullet replaces the volley, and bursts where it hits") {
    ShootingRange range;
    HitDiary &first = range.PutEnemy({0, 8}), &beside = range.PutEnemy({1, 8.3f});
    auto& tower = range.Place<UnitEntityMultiShoot>("units/MultiShooter", 2, 2);
    tower.HasMegaBullet = true;
    // Above 100, so the great bullet is certain to come.
    tower.MegaBulletChance = 101;
    tower.MegaBulletDamage = 7;
    range.Charge(tower, 3);
    range.Run(3);
    CHECK(first.Damage() == doctest::Approx(30 + 20 + 30));  // the shot, its impact, the explosion
    CHECK(beside.Damage() == doctest::Approx(7 + 30));
}

TEST_CASE("a log grows by range and by luck together") {
    ShootingRange range;
    // Switched off for this case, and put back at its end because the settings outlive the range.
    const bool wasNewSystem = std::exchange(MasterConfig::Instance().NewSkillSystem, false);
    RunValues::Current().SkillRangeValue = 0.5f;
    auto& tower = range.Place<UnitEntityWoodLogger>("units/WoodLogger", 2, 2);
    tower.ScaleChance = 1;
    tower.MinMaxScaleMultiplier = {1, 2};
    range.Charge(tower, 3);
    // The skill adds a half and the luck takes the upper end of its range: 1.5 * 2 = 3.
    CHECK(range.Root().GetInChildren<WoodLogBullet>()->Object().scale == Vector{3, 3, 3});
    MasterConfig::Instance().NewSkillSystem = wasNewSystem;
}

// One charge of the merchant is worth 4 coins, and one of the medic a tenth of the wall. The cases
// run one after another on the same board.
TEST_CASE("support units give once for each charge") {
    ShootingRange range;
    auto& coins = range.Root().AddChild("coins").Add<CoinManager>();
    Content::Register<BaseHPDataManager, WallManager>();
    Content::Put("Wall.json", R"({"BaseHPDataManager": {"CurrentHP": 100}, "ParticleEffect": {},
        "WallManager": {"healthText": "@Text", "hpSlider": "@Bar", "heartIconTransform": "@", "addHPVFX": "@"},
        "children": [{"name": "Text", "template": "widgets/Number"}, {"name": "Bar", "template": "widgets/HealthBar"}]})");
    auto& wall = *Content::Get<TemplateFile>("Wall")->Make(range.Root()).Get<WallManager>();
    range.Run(0.1f);

    auto& merchant = range.Place<UnitBase>("units/Merchant", 2, 2);
    range.Charge(merchant, 3);
    CHECK(coins.CurrentCoinAmount() == 4);

    auto& medic = range.Place<UnitBase>("units/Medic", 2, 3);
    const float full = wall.MaxHealth();
    wall.SetCurrentHealthByForce(full / 2);
    range.Charge(medic, 3);
    range.Run(0.5f);
    CHECK(wall.CurrentHealth() == full / 2);
    range.Charge(medic, 3);  // the first heart is still on its way
    // The second charge comes before the first heart has landed. The first tenth counts at once
    // and the second follows within 1.1 seconds, so neither is lost.
    CHECK(wall.CurrentHealth() == doctest::Approx(0.6f * full));
    range.Run(1.1f);
    CHECK(wall.CurrentHealth() == doctest::Approx(0.7f * full));

    auto& booster = range.Place<UnitBase>("units/BallBooster", 2, 1);
    range.Charge(booster, 3);
    CHECK(GridManager::IsBallBoostActive);
    CHECK(!booster.CanFill);
    // The boost gets 2 seconds before the wave's end and 2.1 after the next start. The 5 between
    // them do not count, and until it is over the tower takes no balls.
    range.Run(2);
    range.EndWave();
    range.Run(5);
    CHECK(!booster.CanFill);  // its time stands still between waves
    range.StartWave();
    range.Run(2.1f);
    CHECK(!GridManager::IsBallBoostActive);
    CHECK(booster.CanFill);
}

// Level 2 pays 2 coins. The first payment takes 2 balls, the next 3, and then the limit holds it
// at 3: balls 2, 5 and 8. Without the limit the third would come at ball 9.
TEST_CASE("a bouncer pays its level in coins, each time for one more ball up to its limit") {
    ShootingRange range;
    auto& coins = range.Root().AddChild("coins").Add<CoinManager>();
    MasterConfig& config = MasterConfig::Instance();
    const int start = std::exchange(config.BouncerStartingFillCount, 2),
              limit = std::exchange(config.BouncerMaxFillCount, 3);
    auto& bouncer = *Content::Get<TemplateFile>("battle/BouncerRightUp")->Make(range.Root()).Get<PlacableItem>();
    bouncer.MergableItem->SetLevel(2);
    range.Run(0.1f);
    bouncer.OnPlaceOnCell(range.At(1, 1));
    std::string paid;
    for (int ball = 1; ball <= 9; ++ball) {
        const float before = coins.CurrentCoinAmount();
        // The ball has power 0 and so counts once, which makes the loop's number the count of
        // balls.
        range.At(1, 1).OnPassthrough(*range.ball);
        if (coins.CurrentCoinAmount() > before) paid += Text(ball, ":", coins.CurrentCoinAmount() - before, " ");
    }
    CHECK(paid == "2:2 5:2 8:2 ");
    config.BouncerStartingFillCount = start;
    config.BouncerMaxFillCount = limit;
}
