#pragma once
#include "skills/RunValues.h"
#include "skills/cards/SkillDataBase.h"

// Skills that keep a clock of their own.

// Makes a chance of all shots certain for a moment, so that the player sees what he has got, and then leaves it higher
// than before.
class GuaranteeSkill : public SkillDataBase {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void OnActivate() override;
    void OnResume() override { Raise(Value().GetValue()); }  // he has seen it
    void ForgetRun() override;

    // A run that is carried on. Taken while it was certain, it may be worth more than its picks add up to.
    float LastingValue() const { return _originalValue ? Raised(*_originalValue) : Value().GetValue(); }
    void SetLastingValue(float value) const { Value().SetValue(value); }

protected:
    virtual BaseStatValue& Value() const = 0;
    virtual void AwaitEnd();  // a second after the next hit on any enemy
    void EndAfter(float gameSeconds);

    float Increment = 0, MaxValue = 0;  // percent
    bool _countsWholePercents = true;

private:
    void OnActivateFor(int heroId, float) override { SkillVfxHelper::ShowDamagePlusOnUnits(heroId); }
    std::vector<float> GetDescriptionFormatValues() const override { return {Increment}; }
    void GotHit();
    float Raised(float before) const { return std::clamp(before + Increment, 0.f, MaxValue); }
    void Raise(float from) const { Value().SetValue(Raised(from)); }

    std::optional<float> _originalValue;  // while it is certain: what it will be afterwards grows from this
    Tween _end;
};

class SkillDataRicochetChance : public GuaranteeSkill {
public:
    SkillDataRicochetChance();
    static void Describe(Description& skill);

private:
    BaseStatValue& Value() const override { return RunValues::Current().BulletRicochetChancePercent; }
};

class SkillDataBulletSplitChance : public GuaranteeSkill {
    BaseStatValue& Value() const override { return RunValues::Current().BulletSplitChancePercent; }
};

class SkillDataDoubleShootChance : public GuaranteeSkill {
    BaseStatValue& Value() const override { return RunValues::Current().DoubleShootChancePercent; }
    void AwaitEnd() override { EndAfter(3); }
};

// More damage until the wave ends, for a wall in distress.
class SkillDataIncreaseDamageForCurrentWave : public SkillDataBase {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void OnActivate() override;
    void ForgetRun() override;

private:
    std::vector<float> GetDescriptionFormatValues() const override { return {DamageIncreasePercent}; }
    void OnWaveEnd();

    float MinimumWallHPPercent = 0;   // offered while the wall has no more,
    float RemainingEnemyPercent = 0;  // and so many of the wave's enemies live
    float DamageIncreasePercent = 10;
    bool isSubscribed = false;  // it runs
};

// The wall heals by itself while waves are fought, but all towers deal less.
class SkillDataCursedGrowth : public SkillDataBase {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void OnActivate() override;
    void ForgetRun() override;

private:
    std::vector<float> GetDescriptionFormatValues() const override;
    void Tick() const;
    void OnWaveStart() { _tween.SetPaused(false); }
    void OnWaveEnd() { _tween.SetPaused(true); }

    float HPIncrease = 0;       // percent of the wall, each time
    float DelayEachTick = 1;    // seconds
    float DamageReduction = 0;  // percent
    float MinimumWaveCompletion = 0;
    Tween _tween;
};
