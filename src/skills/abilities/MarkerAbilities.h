#pragma once
#include "skills/abilities/BaseAbilityEntity.h"

// Abilities that do nothing themselves. They tell the player what a level brings.

// The energy-storage turret looks these two up in its definition.
struct Ability_EnergyStorageFireEntity : BaseAbilityEntity {};
struct Ability_EnergyStorageScaleAdd : Ability<Ability_EnergyStorageScaleAdd> {
    static void Describe(::Description& ability) { Has<&Self::AddScaleValue>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {AddScaleValue}; }

    float AddScaleValue = 0;  // a share of its rockets' size
};

// From their level on a skill card is offered: see the SkillList of their tower.
struct Ability_EnergyStorageCriticalChanceAdd : BaseAbilityEntity {};
struct Ability_AircraftAttackSpeedAdd : BaseAbilityEntity {};
struct Ability_AircraftBulletCountAdd : BaseAbilityEntity {};
struct Ability_EnergyStorageFillCountAdd : Ability<Ability_EnergyStorageFillCountAdd> {
    static void Describe(::Description& ability) { Has<&Self::AddFillCountValue>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {AddFillCountValue}; }

    float AddFillCountValue = 0;
};
struct Ability_EnergyStorageFillTimeAdd : Ability<Ability_EnergyStorageFillTimeAdd> {
    static void Describe(::Description& ability) { Has<&Self::AddFillTimeValue>(ability); }
    std::vector<float> GetDescriptionFormatValues() const override { return {AddFillTimeValue}; }

    float AddFillTimeValue = 0;
};

// The aircraft factory goes by its own levels for these.
struct Ability_AircraftBulletCountPercentAdd : BaseAbilityEntity {};
struct Ability_AircraftDoubleSpawn : BaseAbilityEntity {};
struct Ability_AircraftSuperShipDamageAdd : BaseAbilityEntity {};
