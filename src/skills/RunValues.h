#pragma once
#include "toolkit/UniqueKey.h"

// A value of the whole run. What a unit's own boost of the same key adds comes on top.
struct BaseStatValue {
    static void Describe(Description& value);
    float GetValue() const { return fValue; }
    void SetValue(float value) { fValue = value; }
    void AddValue(float value) { fValue = std::clamp(fValue + value, 0.0f, 500.0f); }
    void DeductValue(float value) { fValue -= value; }

    float fValue = 0;
    Ref<::UniqueKey> UniqueKey;
};

// All that skills make of one run: units, balls, enemies and the wall read it while they fight. What stands here is
// what a run starts with, and what counts outside a battle; SkillChoiceManager::SetupInitialValues is the one reset.
struct RunValues {
    static void Describe(Description& values);
    static RunValues& Current();

    // Towers ask UnitValues for these, which adds what their kind and their neighbours give.
    BaseStatValue DamageMultiplier{1};          // factor of every unit's damage
    BaseStatValue CritChancePercenet{5};        // percent
    BaseStatValue CritDamagePercent{20};        // percent more than a plain hit
    BaseStatValue BulletRicochetChancePercent;  // percent; 100 while a skill guarantees it
    BaseStatValue DoubleShootChancePercent;     // percent; 100 while a skill guarantees it
    BaseStatValue BulletSplitChancePercent;     // percent; 100 while a skill guarantees it
    float SkillAddValue = 0;                    // 0 to 1: the chance that a ball counts twice
    float UnitFillReduceValue = 0;              // 0 to 1: the share of balls that units need less
    float SkillRangeValue = 0;                  // share added to the size of areas and projectiles
    float SkillDurationValue = 0;               // share added to the time of burning, poison and the like

    float LifeStealChancePercent = 0;    // percent of the hits on enemies heal the wall
    float MissChancePercent = 0;         // percent of the hits on the wall miss
    float LuckChancePercent = 0;         // percent of the shop's offers are lucky
    int MergeBonus = 0;                  // coins for every merge
    float BallExtraSpeed = 0;            // added to every ball's speed, in the unit of BallConfig::DefaultSpeed
    float EnemyMoveSpeedMultiplier = 1;  // factor of every enemy's pace
    float BossDamageMultiplier = 1;      // factor of the damage that bosses take
    float ExpAddValue = 0;               // share added to the experience of every kill

    float EnergyStorage_CriticalHitChance = 0;  // percent, added to the turret's chance
    float EnergyStorage_FillTimes = 0;          // seconds more to fill each rocket
    int EnergyStorage_FillCount = 0;            // steps that each rocket starts with
    float Aircraft_SpeedAddValue = 0;           // seconds less between two rings of bullets
    float Aircraft_CriticalHitChance = 0;       // percent, added to the aircraft's chance
    int Aircraft_BulletCountAddValue = 0;       // bullets more in each ring
};
