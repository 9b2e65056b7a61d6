#include "base/Random.h"
#include "combat/HittableTarget.h"
#include "combat/StatusPoolManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "skills/abilities/HitAbilities.h"
#include "skills/abilities/TowerAbility.h"
#include "units/BulletStatusEffect.h"
#include "units/towers/AircraftFactory.h"
#include "units/towers/Durian.h"
#include "units/towers/FireEntity.h"
#include "units/towers/Freeze.h"
#include "units/towers/Glue.h"
#include "units/towers/IceShatterEntity.h"
#include "units/towers/Inverter.h"
#include "units/towers/Landmine.h"

// Abilities that listen to what only their own kind of tower tells.

// Frost

// Some of those it freezes die of any hit. One that thaws unharmed has its health back.
struct Ability_FreezeOneShotKill : TowerAbility<Ability_FreezeOneShotKill, UnitEntityFreeze> {
    static void Describe(::Description& ability) { Has<&Self::ChanceValue, &Self::IncreasePerMergeLevel>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {ChanceValue, IncreasePerMergeLevel}; }
    void SetUp(UnitEntityFreeze& frost) override {
        frost.OnFrozenStateChangeEvent.Add<&Self::OnFrozenStateChangeEvent>(this);
    }
    void OnFrozenStateChangeEvent(bool isFrozen, EnemyEntity& enemy) {
        if (!isFrozen) return Restore(enemy);
        if (!Roll(ChanceValue, IncreasePerMergeLevel)) return;
        enemyHealthDictionary[enemy] = enemy.HittableTarget->HealthRemaining();
        enemy.HittableTarget->SetHealthRemaining(0.1f);
    }
    // A death ends the frost too, so no entry outlives its enemy.
    void Restore(EnemyEntity& enemy) {
        const float* health = enemyHealthDictionary.Find(enemy);
        if (health && !enemy.IsDead) enemy.HittableTarget->SetHealthRemaining(*health);
        enemyHealthDictionary.Remove(enemy);
    }

    float ChanceValue = 0, IncreasePerMergeLevel = 0;  // percent
    Dictionary<Ref<EnemyEntity>, float> enemyHealthDictionary;
};

// Some of those it has frozen burst into shards as they thaw.
struct Ability_IceShatter : TowerAbility<Ability_IceShatter, UnitEntityFreeze> {
    static void Describe(::Description& ability) {
        Has<&Self::ChanceValue, &Self::IncreasePerMergeLevel, &Self::Damage, &Self::KnockBack>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {ChanceValue, IncreasePerMergeLevel}; }
    void SetUp(UnitEntityFreeze& frost) override {
        frost.OnFrozenStateChangeEvent.Add<&Self::OnFrozenStateChangeEvent>(this);
    }
    void OnFrozenStateChangeEvent(bool isFrozen, EnemyEntity& enemy) {
        if (isFrozen || !Roll(ChanceValue, IncreasePerMergeLevel)) return;
        IceShatterEntity* ice = StatusPoolManager::GetIceShatterEntity(nullptr, enemy.WorldPosition());
        if (!ice) return;
        ice->Damage = Damage;
        ice->KnockBack = KnockBack;
        ice->DamagerUnit = UnitCommon;
        ice->Shatter(enemy);
    }

    float ChanceValue = 0, IncreasePerMergeLevel = 0;  // percent
    float Damage = 1, KnockBack = 1;                   // of each shard
};

// Durians

// Some explode at the end of their flight; their hits never do.
struct AbilityExplodeDurian : TowerAbility<AbilityExplodeDurian, UnitEntityDurian, Ability_ExplodeOnHit> {
    void SetUp(UnitEntityDurian& thrower) override {
        thrower.OnDurianMoveCompleteEvent.Add<&Self::OnDurianMoveCompleteEvent>(this);
        thrower.OnDurianMoveStartEvent.Add<&Self::OnDurianMoveStartEvent>(this);
    }
    void OnHitEnemy(EnemyEntity&, Component*) override {}
    void OnDurianMoveStartEvent(Durian& durian) { durian.ExplosionActive = RollExplosion(); }
    void OnDurianMoveCompleteEvent(Durian& durian) {
        if (durian.ExplosionActive) ExplodeAt(durian.WorldPosition());
    }
};

// Those that don't explode fly on as smaller ones of half the damage.
struct Ability_SplitDurian : TowerAbility<Ability_SplitDurian, UnitEntityDurian> {
    static void Describe(::Description& ability) { Has<&Self::SplitCount, &Self::scale>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {static_cast<float>(SplitCount)}; }
    void SetUp(UnitEntityDurian& thrower) override {
        thrower.OnDurianMoveCompleteEvent.Add<&Self::OnDurianMoveCompleteEvent>(this);
    }
    void OnDurianMoveCompleteEvent(Durian& durian) {
        if (durian.ExplosionActive) return;
        for (int i = 0; i < SplitCount; ++i) CreateSmallerDurian(durian, i == 0 ? -1 : 1);
    }
    void CreateSmallerDurian(const Durian& mainDurian, float side) const {
        Durian* smaller = tower->GetDurianPoolObject(mainDurian.WorldPosition(), scale, true);
        if (!smaller) return;
        const Vector drift{Random::Between(0.2f, 0.8f), Random::Between(0.2f, 0.8f)};
        smaller->Damage = mainDurian.Damage / 2;
        smaller->ShootSmaller(mainDurian.LastVelocity() + drift * side, mainDurian);
        if (mainDurian.IsBurning()) smaller->StartBurning(smaller->Damage);
    }

    int SplitCount = 2;
    float scale = 0.8f;
};

// One that hits a burning enemy may catch fire.
struct Ability_BurnDurian : Ability<Ability_BurnDurian> {
    static void Describe(::Description& ability) { Has<&Self::BurnChance, &Self::IncreasePerMergeLevel>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {BurnChance, IncreasePerMergeLevel}; }
    void OnHitEnemy(EnemyEntity& enemy, Component* hitter) override {
        auto* durian = dynamic_cast<Durian*>(hitter);
        if (durian && enemy.IsBurning() && Roll(BurnChance, IncreasePerMergeLevel))
            durian->StartBurning(durian->Damage * IncreasePerMergeLevel);
    }

    float BurnChance = 0;             // percent
    float IncreasePerMergeLevel = 1;  // of that chance; also the factor of a burning one's damage
};

// Glue, a change of heart, planes

// Once a fire tower has stood beside it, some of its puddles burn. The latest draw holds for all of them.
struct Ability_GlueBurn : TowerAbility<Ability_GlueBurn, UnitEntityGlue> {
    static void Describe(::Description& ability) {
        Has<&Self::BurnChance, &Self::IncreasePerMergeLevel, &Self::fireTowerKey>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {BurnChance, IncreasePerMergeLevel}; }
    void SetUp(UnitEntityGlue& glue) override { glue.OnGlueEntitySpawnEvent.Add<&Self::OnGlueEntitySpawn>(this); }
    void OnGlueEntitySpawn(GlueEntity& puddle) {
        isFireTowerInNeighbor |= !Neighbours(fireTowerKey).empty();
        if (!isFireTowerInNeighbor) return;
        puddle.OnGlueEnemyEvent.Add<&Self::OnGlueEnemy>(this);
        shouldBurn = Random::Value() < ShareByLevel(BurnChance, IncreasePerMergeLevel);
        if (shouldBurn) puddle.BulletStatusEffect->StartBurning();
    }
    void OnGlueEnemy(EnemyEntity& enemy) {
        if (shouldBurn) FireEntity::Ignite(enemy, Damage());
    }

    float BurnChance = 0, IncreasePerMergeLevel = 0;  // percent
    Ref<UniqueKey> fireTowerKey;
    bool isFireTowerInNeighbor = false, shouldBurn = false;
};

// Whoever it has turned takes a hit as that ends.
struct Ability_InverterExtraDamage : TowerAbility<Ability_InverterExtraDamage, UnitEntityInverter> {
    void SetUp(UnitEntityInverter& inverter) override {
        inverter.OnInvertCompleteEvent.Add<&Self::OnInvertComplete>(this);
    }
    void OnInvertComplete(EnemyEntity& enemy) { BonusHit(enemy, Damage()); }
};

// A plane whose flight is over drops a mine on the enemy nearest to it.
struct Ability_AircraftLandmineOnDisappear : Ability<Ability_AircraftLandmineOnDisappear> {
    static void Describe(::Description& ability) {
        Has<&Self::landminePool, &Self::blastRadius, &Self::burnChance, &Self::stunChance>(ability);
    }
    void OnShoot(Component* bullet) override {
        auto* plane = dynamic_cast<Aircraft*>(bullet);
        if (plane && plane->IsRunning()) plane->ReturningToPool.Add<&Self::OnAircraftReturning>(this);
    }
    void OnAircraftReturning(BulletBase& plane) {
        plane.ReturningToPool.Remove<&Self::OnAircraftReturning>(this);
        const EnemyEntity* target = landminePool ? NearestTarget(static_cast<Aircraft&>(plane)) : nullptr;
        if (!target) return;
        auto* mine =
            UnitCommon->UnitBase->Launch<Landmine>(*landminePool, target->WorldPosition(), UnitBase::HitsTold::First);
        if (!mine) return;
        mine->SetRadius(blastRadius);
        mine->SetBurnChance(burnChance);
        mine->SetStunChance(stunChance);
        mine->Shoot(target->WorldPosition());
    }
    static const EnemyEntity* NearestTarget(const Aircraft& plane) {
        const auto distance = [&](const EnemyEntity& enemy) {
            return (enemy.WorldPosition() - plane.WorldPosition()).SquaredLength();
        };
        const EnemyEntity* nearest = nullptr;
        for (const EnemyEntity& enemy : Living(EnemyManager::Instance()->AliveEnemyList))
            if (Aircraft::IsValidTarget(&enemy) && (!nearest || distance(enemy) < distance(*nearest))) nearest = &enemy;
        if (!nearest && Aircraft::IsValidTarget(plane.TargettedEnemy)) return plane.TargettedEnemy;
        return nearest;
    }

    Ref<EzPool> landminePool;
    float blastRadius = 1;
    float burnChance = 0, stunChance = 0;  // percent
};

void RegisterEventAbilities() {
    Content::Register<AbilityExplodeDurian>();
    Content::Register<Ability_AircraftLandmineOnDisappear>();
    Content::Register<Ability_BurnDurian>();
    Content::Register<Ability_FreezeOneShotKill>();
    Content::Register<Ability_GlueBurn>();
    Content::Register<Ability_IceShatter>();
    Content::Register<Ability_InverterExtraDamage>();
    Content::Register<Ability_SplitDurian>();
}
