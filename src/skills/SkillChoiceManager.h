#pragma once
#include "base/Event.h"
#include "skills/RunValues.h"
#include "toolkit/Singletons.h"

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
    bool RollRicochet(const UnitCommon* unit) const;
    bool RollDoubleShot(const UnitCommon* unit) const;
    bool CheckDoubleDeparturet(int unitId) const;  // whether this ball counts twice

    // What a unit kind gains, as a share: 0.5 is half as much again. Nothing outside a battle.
    static float RangeBonus(int heroId);     // of areas and projectiles
    static float DurationBonus(int heroId);  // of burning, poison and the like
    static float FillReduction(int heroId);  // balls that it needs less

    Event<> OnCardChooseEvent;  // a choice is over, also one of nothing

private:
    void OnWake() override;
    void OnDestroy() override { SetupInitialValues(); }
    float ValueFor(const BaseStatValue& value, const UnitCommon* unit, int skillId, bool canBeGuaranteed = false) const;

    RunValues _startValues;
};
