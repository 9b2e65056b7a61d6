#include "skills/abilities/HitAbilities.h"
#include "base/Random.h"
#include "combat/ExplodeAreaEntity.h"
#include "combat/HittableTarget.h"
#include "combat/StatusPoolManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/abilities/UnitAbilityHandler.h"
#include "units/UnitCommon.h"
#include "units/towers/Bomb.h"
#include "units/towers/FireEntity.h"
#include "units/towers/IceShatterEntity.h"
#include "units/towers/WoodLogger.h"

void Ability_ExplodeOnHit::OnHitEnemy(EnemyEntity& enemy, Component*) {
    if (RollExplosion()) ExplodeAt(enemy.WorldPosition());
}
void Ability_ExplodeOnHit::ExplodeAt(Vector place) const {
    if (auto* explosion = StatusPoolManager::GetLaserExplosionEntity(nullptr, place))
        explosion->Explode({.damage = Damage(), .knockBack = 2, .damagerUnit = UnitCommon}, {}, _radius);
    Emit(SFX);
}

// Bonus hits

// Bosses take a further hit.
struct Ability_BossDamageModifier : Ability<Ability_BossDamageModifier> {
    static void Describe(::Description& ability) {
        Has<&Self::BossDamageMultiplier, &Self::bossDamageMultiplier>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {BossDamageMultiplier}; }
    void OnAttach() override {
        if (bossDamageMultiplier) UnitCommon->AddStat(*bossDamageMultiplier, BossDamageMultiplier);
    }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (enemy.IsBoss()) BonusHit(enemy, Damage() * BossDamageMultiplier);
    }

    float BossDamageMultiplier = 0;
    Ref<UniqueKey> bossDamageMultiplier;
};

// Bosses take a further hit of twice the damage.
struct Ability_InverterBossDamage : Ability<Ability_InverterBossDamage> {
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (enemy.IsBoss()) BonusHit(enemy, 2 * Damage());
    }
};

// Bosses take so many times the damage.
struct Ability_LandmineBossDamage : Ability<Ability_LandmineBossDamage> {
    static void Describe(::Description& ability) { Has<&Self::Multiplier>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {Multiplier}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (enemy.IsBoss()) BonusHit(enemy, Damage() * (Multiplier - 1));
    }

    float Multiplier = 1;
};

// The stunned take so many times the damage, unless they are bosses.
struct Ability_ExtraDamageToStunnedEnemy : Ability<Ability_ExtraDamageToStunnedEnemy> {
    static void Describe(::Description& ability) { Has<&Self::damageMultiplier>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {damageMultiplier}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (!enemy.IsBoss() && enemy.HasStatus(StatusEffects::Stunned))
            BonusHit(enemy, Damage() * (damageMultiplier - 1));
    }

    float damageMultiplier = 1;
};

// The frozen take a further hit.
struct Ability_FrozenEnemyDamageBonus : Ability<Ability_FrozenEnemyDamageBonus> {
    static void Describe(::Description& ability) { Has<&Self::damageMultiplier>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {damageMultiplier}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (enemy.HasStatus(StatusEffects::Frozen)) BonusHit(enemy, Damage() * damageMultiplier);
    }

    float damageMultiplier = 0;
};

// The frozen and the stunned take a further hit, which grows with each merge.
struct Ability_FrozenAndStunnedEnemyDamageModifier : Ability<Ability_FrozenAndStunnedEnemyDamageModifier> {
    static void Describe(::Description& ability) { Has<&Self::damageMultiplier, &Self::increaseOnMerge>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {damageMultiplier, increaseOnMerge}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (enemy.HasStatus(StatusEffects::Frozen | StatusEffects::Stunned))
            BonusHit(enemy, Damage() * Grown(damageMultiplier, increaseOnMerge) / 100);
    }

    float damageMultiplier = 0, increaseOnMerge = 0;  // percent
};

// The stunned, the frozen and the burning take a further hit.
struct Ability_RockExtraDamage : Ability<Ability_RockExtraDamage> {
    static void Describe(::Description& ability) { Has<&Self::ExtraDamagePercentage>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {ExtraDamagePercentage}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (enemy.HasStatus(StatusEffects::Stunned | StatusEffects::Frozen | StatusEffects::Burning))
            BonusHit(enemy, Damage() * ExtraDamagePercentage / 100);
    }

    float ExtraDamagePercentage = 0;
};

// Those whose attack can't be weakened any more are hit twice.
struct Ability_TomatoDamage : Ability<Ability_TomatoDamage> {
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (TomatoBomb::IsWeakened(enemy)) BonusHit(enemy, Damage());
    }
};

// Everybody takes a further hit.
struct Ability_EnergyStorageDamageAdd : Ability<Ability_EnergyStorageDamageAdd> {
    static void Describe(::Description& ability) { Has<&Self::AddDamagerValue>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {AddDamagerValue * 100}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override { BonusHit(enemy, Damage() * AddDamagerValue); }

    float AddDamagerValue = 0;  // a share
};

// Fire

// Some hits set fire.
struct Ability_BurnOnHit : Ability<Ability_BurnOnHit> {
    static void Describe(::Description& ability) {
        Has<&Self::BurnDuration, &Self::BurnChance, &Self::IncreasePerMergeLevel>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {BurnDuration, IncreasePerMergeLevel}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (Roll(BurnChance, IncreasePerMergeLevel)) FireEntity::Ignite(enemy, Damage(), BurnDuration);
    }

    float BurnDuration = FireEntity::UsualDuration;
    float BurnChance = 0, IncreasePerMergeLevel = 0;  // percent
};

// Some of those it hits will explode when they fall, burning or not.
struct Ability_ExplodeOnFireDeath : Ability<Ability_ExplodeOnFireDeath> {
    static void Describe(::Description& ability) {
        Has<&Self::ExplodeChance, &Self::IncreasePerLevel, &Self::explodeDamage>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {ExplodeChance, IncreasePerLevel}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (!enemy.IsDead && Roll(ExplodeChance, IncreasePerLevel))
            enemy.MarkToExplodeOnDeath(explodeDamage, Radius, false, {});
    }

    float ExplodeChance = 0, IncreasePerLevel = 0;  // percent
    float explodeDamage = 0;
    static constexpr float Radius = 2;
};

// A burning log is critical more often.
struct Ability_CritWhileBurning : Ability<Ability_CritWhileBurning> {
    static void Describe(::Description& ability) { Has<&Self::BurningCritChance>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {BurningCritChance}; }
    void OnHitEnemy(EnemyEntity&, Component* hitter) override {
        auto* log = dynamic_cast<WoodLogBullet*>(hitter);
        if (log && log->IsBurning()) log->ExtraCritChance = BurningCritChance;
    }

    float BurningCritChance = 0;  // percent
};

// Stuns and slowing down

// Every so many hits stun. One shot that goes on to another enemy starts the count anew.
struct Ability_ConsecutiveShotStun : Ability<Ability_ConsecutiveShotStun> {
    static void Describe(::Description& ability) { Has<&Self::RequiredConsecutiveHit, &Self::StunDuration>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override {
        return {static_cast<float>(RequiredConsecutiveHit), StunDuration};
    }
    void OnShoot(Component*) override { _lastHitEnemy = nullptr; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        const bool isAnother = _lastHitEnemy && _lastHitEnemy != &enemy;
        _lastHitEnemy = enemy;
        if (isAnother) {
            _consecutiveHits = 0;
        } else if (++_consecutiveHits >= RequiredConsecutiveHit) {
            _consecutiveHits = 0;
            enemy.Stun(StunDuration);
        }
    }

    int RequiredConsecutiveHit = 1;
    float StunDuration = 0;
    Ref<EnemyEntity> _lastHitEnemy;
    int _consecutiveHits = 0;
};

// Lengthens those stuns, if its tower has learned them before.
struct Ability_IncreaseStunDuration : Ability<Ability_IncreaseStunDuration> {
    static void Describe(::Description& ability) { Has<&Self::increasePercentage>(ability); }
    void OnAttach() override {
        for (BaseAbilityEntity& sibling : Living(UnitCommon->UnitAbilityHandler->AllActiveAbilities)) {
            auto* stunAbility = dynamic_cast<Ability_ConsecutiveShotStun*>(&sibling);
            if (!stunAbility) continue;
            stunAbility->StunDuration *= 1 + increasePercentage / 100;
            Log::Info(stunAbility->Object().name, " increased durattion");
            return;
        }
    }

    float increasePercentage = 0;
};

// Some hits stun. The chance is kept among the unit's boosts, so that others may add to it.
struct Ability_BoomerangStun : Ability<Ability_BoomerangStun> {
    static void Describe(::Description& ability) { Has<&Self::Chance, &Self::Duration, &Self::_stunKey>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {Chance, Duration}; }
    void OnAttach() override {
        if (_stunKey) UnitCommon->AddStat(*_stunKey, Chance);
    }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (_stunKey && Random::Value() <= UnitCommon->GetStatValue(*_stunKey) / 100) enemy.Stun(Duration);
    }

    float Chance = 0;  // percent
    float Duration = 0;
    Ref<UniqueKey> _stunKey;
};

// Whoever it hits walks slower from then on.
struct Ability_TomatoSlow : Ability<Ability_TomatoSlow> {
    static void Describe(::Description& ability) { Has<&Self::SlowPercentage>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {SlowPercentage}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        enemy.MovementSpeedMultiply(-1, 1 - SlowPercentage / 100);
    }

    float SlowPercentage = 20;
};

// Ice

// A frozen enemy that won't survive one more hit bursts into shards.
struct Ability_IceShatterOnFrozenEnemyDeath : Ability<Ability_IceShatterOnFrozenEnemyDeath> {
    static void Describe(::Description& ability) {
        Has<&Self::iceShatterBulletKey, &Self::shatterIcePieceCount, &Self::damageIncreasePercent>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {damageIncreasePercent}; }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (!enemy.HasStatus(StatusEffects::Frozen) || enemy.HittableTarget->HealthRemaining() > Damage()) return;
        if (iceShatterBulletKey)
            IceShatterEntity::ShootShards(
                *iceShatterBulletKey, enemy.WorldPosition(), shatterIcePieceCount,
                {.damage = Damage() * (1 + damageIncreasePercent / 100), .damagerUnit = UnitCommon});
    }

    Ref<UniqueKey> iceShatterBulletKey;
    int shatterIcePieceCount = 0;
    float damageIncreasePercent = 0;
};

// Any frozen enemy bursts into shards.
struct Ability_InstantKillFrozenEnemy : Ability<Ability_InstantKillFrozenEnemy> {
    static void Describe(::Description& ability) {
        Has<&Self::iceShatterBulletKey, &Self::shatterIcePieceCount>(ability);
    }
    void OnHitEnemy(EnemyEntity& enemy, Component*) override {
        if (!enemy.HasStatus(StatusEffects::Frozen)) return;
        BonusHit(enemy, 2 * enemy.HittableTarget->HealthRemaining());
        if (iceShatterBulletKey)
            IceShatterEntity::ShootShards(*iceShatterBulletKey, enemy.WorldPosition(), shatterIcePieceCount,
                                          {.damage = 5 * Damage(), .damagerUnit = UnitCommon});
    }

    Ref<UniqueKey> iceShatterBulletKey;
    int shatterIcePieceCount = 0;
};

void RegisterHitAbilities() {
    Content::Register<Ability_BoomerangStun>();
    Content::Register<Ability_BossDamageModifier>();
    Content::Register<Ability_BurnOnHit>();
    Content::Register<Ability_ConsecutiveShotStun>();
    Content::Register<Ability_CritWhileBurning>();
    Content::Register<Ability_EnergyStorageDamageAdd>();
    Content::Register<Ability_ExplodeOnFireDeath>();
    Content::Register<Ability_ExplodeOnHit>();
    Content::Register<Ability_ExtraDamageToStunnedEnemy>();
    Content::Register<Ability_FrozenAndStunnedEnemyDamageModifier>();
    Content::Register<Ability_FrozenEnemyDamageBonus>();
    Content::Register<Ability_IceShatterOnFrozenEnemyDeath>();
    Content::Register<Ability_IncreaseStunDuration>();
    Content::Register<Ability_InstantKillFrozenEnemy>();
    Content::Register<Ability_InverterBossDamage>();
    Content::Register<Ability_LandmineBossDamage>();
    Content::Register<Ability_RockExtraDamage>();
    Content::Register<Ability_TomatoDamage>();
    Content::Register<Ability_TomatoSlow>();
}
