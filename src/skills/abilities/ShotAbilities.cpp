#include "base/Random.h"
#include "combat/Hitbox.h"
#include "combat/RPGBulletShooter.h"
#include "combat/RPGCollider.h"
#include "skills/abilities/TowerAbility.h"
#include "units/towers/Bomb.h"
#include "units/towers/Poison.h"
#include "units/towers/Shooters.h"
#include "units/towers/WoodLogger.h"

// Abilities that act when their tower fires, or grow when it merges.

// Shots

// Of one that may be larger than the others.
static Vector DrawScale(float chance, float sizePercentage) {
    const bool isLarge = Random::Value() <= chance;
    return Vector{1, 1, 1} * (isLarge ? 1 + sizePercentage / 100 : 1);
}

// Its bombs reach farther.
struct Ability_IncreaseDamageRadius : Ability<Ability_IncreaseDamageRadius> {
    static void Describe(::Description& ability) { Has<&Self::damageRadiusIncreasePercentage>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {damageRadiusIncreasePercentage}; }
    void OnShoot(Component* bullet) override {
        const auto* bomb = dynamic_cast<Bomb*>(bullet);
        if (!bomb) return;
        RPGCollider& reach = *bomb->hitbox->Collider;
        reach.SetCollisionRadius(reach.GetCollisionRadius() * (1 + damageRadiusIncreasePercentage / 100));
    }

    float damageRadiusIncreasePercentage = 0;
};

// Some of its projectiles are larger.
struct Ability_LargeBoomerang : Ability<Ability_LargeBoomerang> {
    static void Describe(::Description& ability) {
        Has<&Self::Chance, &Self::SizePercentage, &Self::IncreasePerMerge>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override {
        return {Chance, SizePercentage, IncreasePerMerge};
    }
    void OnShoot(Component* bullet) override {
        if (bullet) bullet->Object().scale = DrawScale(ShareByLevel(Chance, IncreasePerMerge), SizePercentage);
    }

    float Chance = 0, SizePercentage = 0, IncreasePerMerge = 0;
};

// Some of its cuts are larger.
struct Ability_Katana_LargeSlash : TowerAbility<Ability_Katana_LargeSlash, UnitEntityKatana> {
    static void Describe(::Description& ability) {
        Has<&Self::Chance, &Self::SizePercentage, &Self::IncreasePerMerge>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override {
        return {Chance, SizePercentage, IncreasePerMerge};
    }
    void SetUp(UnitEntityKatana& katana) override {
        for (RPGBulletShooter& shooter : Living(katana.Shooters()))
            shooter.BulletSpawned.Add<&Self::OnBulletSpawned>(this);
    }
    void OnBulletSpawned(RPGBullet& slash) {
        slash.Object().scale = DrawScale(ShareByLevel(Chance, IncreasePerMerge), SizePercentage);
    }

    float Chance = 0, SizePercentage = 0, IncreasePerMerge = 0;
};

// Some of its logs are larger.
struct Ability_LargeWoodLog : TowerAbility<Ability_LargeWoodLog, UnitEntityWoodLogger> {
    static void Describe(::Description& ability) {
        Has<&Self::Chance, &Self::SizePercentage, &Self::IncreasePerMerge>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override {
        return {Chance, SizePercentage, IncreasePerMerge};
    }
    void SetUp(UnitEntityWoodLogger& woodMaster) override {
        woodMaster.MinMaxScaleMultiplier.y = 1 + SizePercentage / 100;
        UpdateChance();
    }
    void OnShoot(Component*) override { UpdateChance(); }
    void UpdateChance() {
        if (tower) tower->ScaleChance = ShareByLevel(Chance, IncreasePerMerge);
    }

    float Chance = 0, SizePercentage = 0, IncreasePerMerge = 0;
};

static void ArmMegaBullet(UnitEntityMultiShoot& tripleShooter, float damagePercent) {
    tripleShooter.HasMegaBullet = true;
    tripleShooter.MegaBulletDamage = tripleShooter.Damage() * 3 * damagePercent / 100;
}

// Now and then it fires one great bullet instead. What it sets at one shot serves the next.
struct Ability_MegaBulletChance : TowerAbility<Ability_MegaBulletChance, UnitEntityMultiShoot> {
    static void Describe(::Description& ability) {
        Has<&Self::Chance, &Self::DamagePercent, &Self::IncreasePerMerge>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {Chance, DamagePercent, IncreasePerMerge}; }
    void SetUp(UnitEntityMultiShoot& tripleShooter) override { ArmMegaBullet(tripleShooter, DamagePercent); }
    void OnShoot(Component*) override {
        if (!tower) return;
        ArmMegaBullet(*tower, DamagePercent);
        tower->MegaBulletChance = Grown(Chance, IncreasePerMerge);
    }

    float Chance = 0, DamagePercent = 0, IncreasePerMerge = 0;
};

// Sets what that bullet does to those around its target.
struct Ability_MegaBulletDamage : TowerAbility<Ability_MegaBulletDamage, UnitEntityMultiShoot> {
    static void Describe(::Description& ability) { Has<&Self::DamagePercent>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {DamagePercent}; }
    void SetUp(UnitEntityMultiShoot& tripleShooter) override { ArmMegaBullet(tripleShooter, DamagePercent); }
    void OnShoot(Component*) override {
        if (tower) ArmMegaBullet(*tower, DamagePercent);
    }

    float DamagePercent = 0;
};

// Its clouds slow enemies down.
struct Ability_PoisonAreaSlowdown : TowerAbility<Ability_PoisonAreaSlowdown, UnitEntityPoison> {
    static void Describe(::Description& ability) {
        Has<&Self::SpeedReducePercent, &Self::IncreasePerMergeLevel>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override {
        return {SpeedReducePercent, IncreasePerMergeLevel};
    }
    void OnShoot(Component*) override {
        if (tower) tower->MoveSpeedMultiplier = 1 - Grown(SpeedReducePercent, IncreasePerMergeLevel) / 100;
    }

    float SpeedReducePercent = 0, IncreasePerMergeLevel = 0;
};

// Merges

// Raises one of its tower's own boosts. Each merge adds more than the one before.
struct BoostAbility : BaseAbilityEntity {
    void Boost(const UniqueKey* stat, float first, float perLevel, int mergeLevel) {
        float boost = first;
        for (int level = 2; level <= mergeLevel && perLevel > 0; ++level)
            boost += perLevel * static_cast<float>(level) - 1;
        if (stat) UnitCommon->AddStat(*stat, boost - std::exchange(_boost, boost));
    }

private:
    float _boost = 0;  // what it has given so far
};

// It is critical more often, and more so with each merge.
struct Ability_CriticalChance : Ability<Ability_CriticalChance, BoostAbility> {
    static void Describe(::Description& ability) {
        Has<&Self::CriticalChance, &Self::IncreasePerLevel, &Self::CritChanceKey>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {CriticalChance, IncreasePerLevel}; }
    void OnMergeLevel(int level) override { Boost(CritChanceKey, CriticalChance, IncreasePerLevel, level); }

    float CriticalChance = 0, IncreasePerLevel = 0;  // percent
    Ref<UniqueKey> CritChanceKey;
};

// Its critical hits do more, and more so with each merge.
struct Ability_DirectHitCritDamage : Ability<Ability_DirectHitCritDamage, BoostAbility> {
    static void Describe(::Description& ability) {
        Has<&Self::CriticalDamageInc, &Self::IncreasePerLevel, &Self::CritDamageKey>(ability);
    }
    void OnMergeLevel(int level) override { Boost(CritDamageKey, CriticalDamageInc, IncreasePerLevel, level); }

    float CriticalDamageInc = 0, IncreasePerLevel = 0;  // percent
    Ref<UniqueKey> CritDamageKey;
};

void RegisterShotAbilities() {
    Content::Register<Ability_CriticalChance>();
    Content::Register<Ability_DirectHitCritDamage>();
    Content::Register<Ability_IncreaseDamageRadius>();
    Content::Register<Ability_Katana_LargeSlash>();
    Content::Register<Ability_LargeBoomerang>();
    Content::Register<Ability_LargeWoodLog>();
    Content::Register<Ability_MegaBulletChance>();
    Content::Register<Ability_MegaBulletDamage>();
    Content::Register<Ability_PoisonAreaSlowdown>();
}
