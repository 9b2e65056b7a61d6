#pragma once
#include "skills/cards/SkillDataBase.h"

// Skills that change the terms of the whole run, some of them at a price.

class SkillDataBallSpeed : public SkillDataBase {
public:
    static void Describe(Description& skill);
    void OnActivate() override;

private:
    std::vector<float> GetDescriptionFormatValues() const override;
    int SpeedIncreasePercentMin = 0, SpeedIncreasePercentMax = 0;  // of BallConfig::DefaultSpeed
};

// Every merge pays some coins, and one more with each further pick.
class SkillDataMergeBonus : public SkillDataBase {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override { return !IsLastWave() && WaveCompletion() <= MaxWaveCompletionPercent; }
    void OnActivate() override;
    std::string GetDescriptionOnceTaken() const override;

private:
    int NextBonus() const;
    std::vector<float> GetDescriptionFormatValues() const override { return {static_cast<float>(NextBonus())}; }

    float MaxWaveCompletionPercent = 0;
    int StartingBonusAmount = 3;
};

// More damage to bosses, for a part of the wall.
class SkillDataBossDamage : public SkillDataBase {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void OnActivate() override;

private:
    std::vector<float> GetDescriptionFormatValues() const override;
    float BossDamageIncreasePercent = 0, MaxHPReducePercent = 0, MinimumWaveCompletionPercent = 0;
};

// The recycle bin pays more, and the balls change their pace.
class SkillDataRecycleRefund : public SkillDataBase {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void OnActivate() override;

private:
    std::vector<float> GetDescriptionFormatValues() const override;

    float RecycleRefundPercent = 100;
    float BallSpeedReducePercent = 0;  // of BallConfig::DefaultSpeed. It is added: below 0 it slows them.
    int StartingChapter = 0;
};

// The commander may be released more often in a wave.
class SkillDataHeroMultiUse : public SkillDataBase {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void OnActivate() override;

private:
    std::vector<float> GetDescriptionFormatValues() const override { return {static_cast<float>(PerWaveCount)}; }
    int PerWaveCount = 2;
    int StartingChapter = 0;
};
