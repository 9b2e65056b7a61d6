#pragma once
#include "base/Event.h"
#include "toolkit/Singletons.h"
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

// What skills make of one run: units, balls, enemies and the wall read their values here while they fight.
// Nothing offers skills yet, so all values stay those of a new run.
class SkillChoiceManager : public SingletonNonpersistent<SkillChoiceManager> {
public:
    static void Describe(Description& manager);
    void SetupInitialValues();

    // A value of the run as one unit sees it, in percent; the damage multiplier is a factor.
    float GetDamageMultiplier(const class UnitCommon* unit) const;
    float GetCriticalChance(const UnitCommon* unit) const;
    float GetCriticalDamage(const UnitCommon* unit) const;
    float GetRicochetChance(const UnitCommon* unit) const;
    float GetDoubleShootChance(const UnitCommon* unit) const;
    float GetBulletSplitChance(const UnitCommon* unit) const;
    bool CheckDoubleDeparturet(int unitId) const;  // whether this ball counts twice

    // What a unit kind gains, as a share: 0.5 is half as much again. Nothing outside a battle.
    static float RangeBonus(int heroId);     // of areas and projectiles
    static float DurationBonus(int heroId);  // of burning, poison and the like
    static float FillReduction(int heroId);  // balls that it needs less

    BaseStatValue DamageMultiplier, CritChancePercenet, CritDamagePercent, BulletRicochetChancePercent,
        DoubleShootChancePercent, BulletSplitChancePercent;
    float SkillAddValue = 0;        // the chance of a ball that counts twice, 0 to 1
    float UnitFillReduceValue = 0;  // the share of balls that units need less
    float ExpAddValue = 0;
    float SkillRangeValue = 0, SkillDurationValue = 0;

    static inline float LifeStealChancePercent = 0, MissChancePercent = 0, LuckChancePercent = 0;
    static inline int MergeBonus = 0;  // coins
    static inline float BallExtraSpeed = 0, EnemyMoveSpeedMultiplier = 1, BossDamageMultiplier = 1;

    Event<> OnCardChooseEvent;  // a choice is over, also one of nothing

private:
    void OnWake() override;
    void OnDestroy() override { SetupInitialValues(); }
    float ValueFor(const BaseStatValue& value, const UnitCommon* unit, int skillId, bool canBeGuaranteed = false) const;
};
