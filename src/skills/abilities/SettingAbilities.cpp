#include "combat/enemies/EnemyManager.h"
#include "skills/RunValues.h"
#include "skills/abilities/TowerAbility.h"
#include "units/towers/BlackHole.h"
#include "units/towers/Detonator.h"
#include "units/towers/Electric.h"
#include "units/towers/ExplodingRock.h"
#include "units/towers/Inverter.h"
#include "units/towers/Landmine.h"
#include "units/towers/Poison.h"
#include "units/towers/Rebounder.h"

// Abilities that set something in their tower once, as they are attached. The tower says what that does.

struct Ability_BulletSpeed : TowerAbility<Ability_BulletSpeed, UnitBase> {
    static void Describe(::Description& ability) { Has<&Self::speedIncreasePercentage>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {speedIncreasePercentage}; }
    void SetUp(UnitBase& unit) override { unit.IncreaseBulletSpeed(speedIncreasePercentage); }

    float speedIncreasePercentage = 0;
};

struct Ability_IncreaseKnockBack : TowerAbility<Ability_IncreaseKnockBack, UnitBase> {
    static void Describe(::Description& ability) { Has<&Self::increasePercentage>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {increasePercentage}; }
    void SetUp(UnitBase& unit) override { unit.IncreaseKnockBack(increasePercentage); }

    float increasePercentage = 0;
};

struct Ability_SpreadBurn : TowerAbility<Ability_SpreadBurn, UnitEntityElectric> {
    void SetUp(UnitEntityElectric& unit) override { unit.CanSpreadBurn = true; }
};

struct Ability_SpreadFreeze : TowerAbility<Ability_SpreadFreeze, UnitEntityElectric> {
    void SetUp(UnitEntityElectric& unit) override { unit.CanSpreadFreeze = true; }
};

struct Ability_PoisonDirectHitDamage : TowerAbility<Ability_PoisonDirectHitDamage, UnitEntityPoison> {
    static void Describe(::Description& ability) { Has<&Self::DirectHitDamagePercentage>(ability); }
    void SetUp(UnitEntityPoison& unit) override { unit.Clouds.DirectHitDamagePercent = DirectHitDamagePercentage; }

    float DirectHitDamagePercentage = 100;
};

struct Ability_ScaleUpPoisonArea : TowerAbility<Ability_ScaleUpPoisonArea, UnitEntityPoison> {
    static void Describe(::Description& ability) { Has<&Self::scaleUpChance>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {scaleUpChance}; }
    void SetUp(UnitEntityPoison& unit) override {
        unit.Clouds.isScaleUpSkillAvailable = true;
        unit.Clouds.scaleUpChance = scaleUpChance;
    }

    float scaleUpChance = 0;  // percent
};

struct Ability_RebounderBladeCount : TowerAbility<Ability_RebounderBladeCount, UnitEntityRebounder> {
    static void Describe(::Description& ability) { Has<&Self::BladeCount>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {static_cast<float>(BladeCount)}; }
    void SetUp(UnitEntityRebounder& unit) override { unit.bladeCount = BladeCount; }

    int BladeCount = 0;
};

struct Ability_ExplodingRockAmount : TowerAbility<Ability_ExplodingRockAmount, UnitEntityExplodingRock> {
    static void Describe(::Description& ability) { Has<&Self::ExplodingRockAmount>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {static_cast<float>(ExplodingRockAmount)}; }
    void SetUp(UnitEntityExplodingRock& unit) override { unit.SetPieceCount(ExplodingRockAmount); }

    int ExplodingRockAmount = 0;
};

struct Ability_InvertDurationIncrease : TowerAbility<Ability_InvertDurationIncrease, UnitEntityInverter> {
    static void Describe(::Description& ability) { Has<&Self::DurationIncrease>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {DurationIncrease}; }
    void SetUp(UnitEntityInverter& unit) override { unit.InvertDuration += DurationIncrease; }

    float DurationIncrease = 0;  // seconds
};

// For all towers, and for the rest of the battle.
struct Ability_InverterIgnoreTarget : TowerAbility<Ability_InverterIgnoreTarget, UnitEntityInverter> {
    void SetUp(UnitEntityInverter&) override { EnemyManager::Instance()->IgnoreInvertedEnemyFromTarget = true; }
};

struct Ability_BlackholeCrit : TowerAbility<Ability_BlackholeCrit, UnitEntityBlackHole> {
    void SetUp(UnitEntityBlackHole& unit) override { unit.AllowRepeatingCritical = true; }
};

struct Ability_StatusExtraDamage : TowerAbility<Ability_StatusExtraDamage, UnitEntityBlackHole> {
    static void Describe(::Description& ability) { Has<&Self::StatusEffects, &Self::DamageMul>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {DamageMul}; }
    void SetUp(UnitEntityBlackHole& unit) override {
        unit.AllowStatusExtraDamage = true;
        unit.StatusEffects = {};
        for (const ::StatusEffects status : StatusEffects) unit.StatusEffects = unit.StatusEffects | status;
        unit.StatusEffectDamageMultiplier = DamageMul;
    }

    std::vector<::StatusEffects> StatusEffects;
    float DamageMul = 1;
};

struct Ability_LandmineBurn : TowerAbility<Ability_LandmineBurn, UnitEntityLandmine> {
    static void Describe(::Description& ability) { Has<&Self::BurnChance>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {BurnChance}; }
    void SetUp(UnitEntityLandmine& unit) override { unit.BurnChance = BurnChance; }

    float BurnChance = 0;  // percent
};

struct Ability_LandmineStun : TowerAbility<Ability_LandmineStun, UnitEntityLandmine> {
    static void Describe(::Description& ability) { Has<&Self::StunChance>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {StunChance}; }
    void SetUp(UnitEntityLandmine& unit) override { unit.StunChance = StunChance; }

    float StunChance = 0;  // percent
};

struct Ability_LandmineRadius : TowerAbility<Ability_LandmineRadius, UnitEntityLandmine> {
    static void Describe(::Description& ability) { Has<&Self::RadiusInc>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {RadiusInc}; }
    void SetUp(UnitEntityLandmine& unit) override { unit.BlastRadius *= 1 + RadiusInc / 100; }

    float RadiusInc = 0;  // percent
};

struct Ability_DetonatorBlastRadius : TowerAbility<Ability_DetonatorBlastRadius, UnitEntityDetonator> {
    static void Describe(::Description& ability) { Has<&Self::RadiusInc>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {RadiusInc}; }
    void SetUp(UnitEntityDetonator& unit) override { unit.ExplodeRadius *= 1 + RadiusInc / 100; }

    float RadiusInc = 0;  // percent
};

struct Ability_DetonatorExplodeBurningEnemies
    : TowerAbility<Ability_DetonatorExplodeBurningEnemies, UnitEntityDetonator> {
    void SetUp(UnitEntityDetonator& unit) override { unit.ExplodeBurningEnemies = true; }
};

struct Ability_DetonatorExplodeStunnedEnemies
    : TowerAbility<Ability_DetonatorExplodeStunnedEnemies, UnitEntityDetonator> {
    void SetUp(UnitEntityDetonator& unit) override { unit.ExplodedStunnedEnemies = true; }
};

struct Ability_ShatterFrozenEnemies : TowerAbility<Ability_ShatterFrozenEnemies, UnitEntityDetonator> {
    void SetUp(UnitEntityDetonator& unit) override { unit.ShatterFrozenEnemies = true; }
};

struct Ability_AircraftCriticalDamageAdd : Ability<Ability_AircraftCriticalDamageAdd> {
    static void Describe(::Description& ability) { Has<&Self::AddPercent>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {AddPercent}; }
    void OnAttach() override {
        if (const UniqueKey* stat = RunValues::Current().CritDamagePercent.UniqueKey)
            UnitCommon->AddStat(*stat, AddPercent);
    }

    float AddPercent = 10;
};

void RegisterSettingAbilities() {
    Content::Register<Ability_AircraftCriticalDamageAdd>();
    Content::Register<Ability_BlackholeCrit>();
    Content::Register<Ability_BulletSpeed>();
    Content::Register<Ability_DetonatorBlastRadius>();
    Content::Register<Ability_DetonatorExplodeBurningEnemies>();
    Content::Register<Ability_DetonatorExplodeStunnedEnemies>();
    Content::Register<Ability_ExplodingRockAmount>();
    Content::Register<Ability_IncreaseKnockBack>();
    Content::Register<Ability_InvertDurationIncrease>();
    Content::Register<Ability_InverterIgnoreTarget>();
    Content::Register<Ability_LandmineBurn>();
    Content::Register<Ability_LandmineRadius>();
    Content::Register<Ability_LandmineStun>();
    Content::Register<Ability_PoisonDirectHitDamage>();
    Content::Register<Ability_RebounderBladeCount>();
    Content::Register<Ability_ScaleUpPoisonArea>();
    Content::Register<Ability_ShatterFrozenEnemies>();
    Content::Register<Ability_SpreadBurn>();
    Content::Register<Ability_SpreadFreeze>();
    Content::Register<Ability_StatusExtraDamage>();
}
