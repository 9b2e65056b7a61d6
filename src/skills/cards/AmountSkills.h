#pragma once
#include "skills/RunValues.h"
#include "skills/cards/SkillDataBase.h"

// A skill that is one number: its card shows it, and taking it adds it to something. Each heir's file has its own name
// for that number.
class AmountSkill : public SkillDataBase {
public:
    void OnActivate() override { Add(_amount); }

protected:
    static void DescribeAs(Description& skill, std::string_view amountName);
    static RunValues& Run() { return RunValues::Current(); }
    virtual void Add(float amount) = 0;
    std::vector<float> GetDescriptionFormatValues() const override { return {_amount}; }

    float _amount = 0;
};

// What all towers gain. The card of one kind of tower changes nothing here: those towers read it from the records.

class TowerSkill : public AmountSkill {
    void OnActivateFor(int heroId, float) override { SkillVfxHelper::ShowDamagePlusOnUnits(heroId); }
};

class SkillDataCriticalChance : public TowerSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "CritChance"); }
    void Add(float percent) override { Run().CritChancePercenet.AddValue(percent); }
};

class SkillDataCriticalDamage : public TowerSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "CritDamage"); }
    void Add(float percent) override { Run().CritDamagePercent.AddValue(percent); }
};

class SkillDataDoubleDeparturet : public TowerSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "AddValue"); }
    void Add(float percent) override { Run().SkillAddValue += percent / 100; }
};

class SkillDataFillNumberReduce : public TowerSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "ReduceValue"); }
    void Add(float percent) override { Run().UnitFillReduceValue += percent / 100; }
};

// More damage, for players who have lost this stage often enough.
class SkillDataIncreaseDamage : public TowerSkill {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void Add(float percent) override;

private:
    int RequiredFailCount = 2;
    int StartingLevel = 2;  // the chapter index from which it is offered for an ad
};

// Offered only with a tower in the deck that gains by it.
class SupportedSkill : public TowerSkill {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;

private:
    std::vector<Ref<class UnitData>> SupportUnits;
};

class SkillDataSkillRange : public SupportedSkill {
    void Add(float percent) override { Run().SkillRangeValue += percent / 100; }
};

class SkillDataSkillDuration : public SupportedSkill {
    void Add(float percent) override { Run().SkillDurationValue += percent / 100; }
};

// What only one kind of tower has. Its card of the weighted system brings the number along.

class OneTowerSkill : public AmountSkill {
    void OnActivateFor(int, float value) override { Add(value); }
};

class SkillDataEnergyStorageCriticalHitChance : public OneTowerSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "AddValue"); }
    void Add(float percent) override { Run().EnergyStorage_CriticalHitChance += percent; }
};

class SkillDataEnergyStorageTriggerCount : public OneTowerSkill {
public:
    SkillDataEnergyStorageTriggerCount() { _amount = 1; }
    void Add(float steps) override { Run().EnergyStorage_FillCount += static_cast<int>(steps); }
};

class SkillDataEnergyStorageTriggerTime : public OneTowerSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "AddTime"); }
    void Add(float seconds) override { Run().EnergyStorage_FillTimes += seconds; }
};

class SkillDataAircraftAttackSpeedAdd : public OneTowerSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "ReduceValue"); }
    void Add(float seconds) override { Run().Aircraft_SpeedAddValue += seconds; }
};

class SkillDataAircraftAttackCriticalHitChance : public OneTowerSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "AddValue"); }
    void Add(float percent) override { Run().Aircraft_CriticalHitChance += percent; }
};

class SkillDataAircraftAttackBulletValueAdd : public OneTowerSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "AddValue"); }
    void Add(float bullets) override { Run().Aircraft_BulletCountAddValue += static_cast<int>(bullets); }
};

// The wall.

class SkillDataMissChance : public AmountSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "MissChance"); }
    void Add(float percent) override { Run().MissChancePercent += percent; }
};

class SkillDataMaxHPUp : public AmountSkill {
public:
    SkillDataMaxHPUp() { _amount = 5; }
    static void Describe(Description& skill) { DescribeAs(skill, "MaxHPIncreaseAmount"); }
    void Add(float health) override;
};

class SkillDataBaseHeal : public AmountSkill {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void Add(float percent) override;

private:
    float MinHealthPercent = 0.5f;                              // a share of 1, like the two chances
    float ChanceIfAPSIsMet = 0.9f, ChanceIfAPSIsNotMet = 0.3f;  // met: the stage's attempts are used up
};

class SkillDataWallShield : public AmountSkill {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override { return WallRatio() <= MinimumHP / 100; }
    void Add(float seconds) override;

private:
    float MinimumHP = 0;  // percent
};

class SkillDataLifeStealChance : public AmountSkill {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void Add(float percent) override { Run().LifeStealChancePercent += percent; }

private:
    float MaxValue = 0;  // percent
};

// The enemies, and the run as a whole.

// Slows all enemies; each pick makes it rarer.
class SkillDataEnemySpeed : public AmountSkill {
public:
    static constexpr float SlowestPace = 0.1f;  // as a factor: they must still reach the towers' range
    static void Describe(Description& skill);
    bool IsAvailable() override { return _currentChance > 0 && Draws(_currentChance); }
    void Initialize() override { _currentChance = Chance; }
    void ForgetRun() override { Initialize(); }
    void Add(float percent) override;

private:
    float ChanceReduceOnSelect = 0, _currentChance = 0;  // percent
};

class SkillDataEXPUP : public AmountSkill {
public:
    static void Describe(Description& skill) { DescribeAs(skill, "ExpAddValue"); }
    bool IsAvailable() override;
    void Add(float percent) override { Run().ExpAddValue += percent / 100; }
};

class SkillDataLuckChance : public AmountSkill {
public:
    SkillDataLuckChance() { _amount = 5; }
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void Add(float percent) override { Run().LuckChancePercent += percent; }

private:
    float APSMetChance = 5, APSNotMetChance = 5;  // shares of 1; met: the stage's attempts are used up
};

class SkillDataGetExtraCoin : public AmountSkill {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void Add(float coins) override;

private:
    float MinimumCoinAmount = 0;  // offered while the run has no more
};
