#include "skills/cards/TemporarySkills.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "combat/enemies/EnemyManager.h"
#include "skills/SkillChoiceManager.h"

void GuaranteeSkill::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.Fields<&GuaranteeSkill::Increment, &GuaranteeSkill::MaxValue>();
}

bool GuaranteeSkill::IsAvailable() { return SkillChoiceManager::IsWeighted() || Value().GetValue() < MaxValue; }

void GuaranteeSkill::OnActivate() {
    const float before = Value().GetValue();
    ForgetRun();
    _originalValue = _countsWholePercents ? std::trunc(before) : before;
    Value().SetValue(100);
    AwaitEnd();
}

void GuaranteeSkill::AwaitEnd() { EnemyManager::GotHit.Add<&GuaranteeSkill::GotHit>(this); }

void GuaranteeSkill::GotHit() {
    EnemyManager::GotHit.RemoveEach<&GuaranteeSkill::GotHit>(this);
    EndAfter(1);
}

void GuaranteeSkill::EndAfter(float gameSeconds) {
    _end = AfterInRun(gameSeconds, [this] {
        Raise(*_originalValue);
        _originalValue.reset();
    });
}

void GuaranteeSkill::ForgetRun() {
    EnemyManager::GotHit.RemoveEach<&GuaranteeSkill::GotHit>(this);
    _end.Kill();
    _originalValue.reset();
}

SkillDataRicochetChance::SkillDataRicochetChance() {
    MaxValue = 60;
    _countsWholePercents = false;
}

void SkillDataRicochetChance::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.FieldNamed<&SkillDataRicochetChance::Increment>("RicochetChanceIncrease");
}

void SkillDataIncreaseDamageForCurrentWave::Describe(Description& skill) {
    using Skill = SkillDataIncreaseDamageForCurrentWave;
    SkillDataBase::Describe(skill);
    skill.Fields<&Skill::MinimumWallHPPercent, &Skill::RemainingEnemyPercent, &Skill::DamageIncreasePercent>();
}

bool SkillDataIncreaseDamageForCurrentWave::IsAvailable() {
    const EnemyManager& enemies = *EnemyManager::Instance();
    const float livingPercent = 100.f * static_cast<float>(enemies.AliveEnemyCount()) /
                                static_cast<float>(std::max(enemies.TotalEnemyCount, 1));
    return IsUnderCap() && !isSubscribed && WallRatio() <= MinimumWallHPPercent / 100 &&
           livingPercent >= RemainingEnemyPercent;
}

void SkillDataIncreaseDamageForCurrentWave::OnActivate() {
    if (std::exchange(isSubscribed, true)) return;
    RunValues::Current().DamageMultiplier.AddValue(DamageIncreasePercent / 100);
    SkillVfxHelper::ShowDamagePlusOnAllTowers();
    GameManager::OnWaveEndEvent.Add<&SkillDataIncreaseDamageForCurrentWave::OnWaveEnd>(this);
}

void SkillDataIncreaseDamageForCurrentWave::OnWaveEnd() {
    RunValues::Current().DamageMultiplier.DeductValue(DamageIncreasePercent / 100);
    ForgetRun();
}

void SkillDataIncreaseDamageForCurrentWave::ForgetRun() {
    isSubscribed = false;
    GameManager::OnWaveEndEvent.RemoveEach<&SkillDataIncreaseDamageForCurrentWave::OnWaveEnd>(this);
}

void SkillDataCursedGrowth::Describe(Description& skill) {
    using Skill = SkillDataCursedGrowth;
    SkillDataBase::Describe(skill);
    skill.Fields<&Skill::HPIncrease, &Skill::DelayEachTick, &Skill::DamageReduction, &Skill::MinimumWaveCompletion>();
}

bool SkillDataCursedGrowth::IsAvailable() {
    return !_tween.IsRunning() && WaveCompletion() >= MinimumWaveCompletion && Roll();
}

// Taken twice, both heal. Only the latest timer rests between waves; Tick keeps the other from healing there.
void SkillDataCursedGrowth::OnActivate() {
    RunValues::Current().DamageMultiplier.DeductValue(DamageReduction / 100);
    _tween =
        Sequence(*SkillChoiceManager::Instance()).Wait(DelayEachTick).Call(this, [this] { Tick(); }).Play().Endless();
    GameManager::OnWaveStartEvent.Add<&SkillDataCursedGrowth::OnWaveStart>(this);
    GameManager::OnWaveEndEvent.Add<&SkillDataCursedGrowth::OnWaveEnd>(this);
}

void SkillDataCursedGrowth::Tick() const {
    if (!GameManager::IsInState(GameState::Gameplay)) return;
    WallManager& wall = *WallManager::Instance();
    wall.AddHealth(wall.MaxHealth() * HPIncrease / 100);
}

void SkillDataCursedGrowth::ForgetRun() {
    _tween.Kill();
    GameManager::OnWaveStartEvent.RemoveEach<&SkillDataCursedGrowth::OnWaveStart>(this);
    GameManager::OnWaveEndEvent.RemoveEach<&SkillDataCursedGrowth::OnWaveEnd>(this);
}

std::vector<float> SkillDataCursedGrowth::GetDescriptionFormatValues() const {
    return {HPIncrease, DelayEachTick, DamageReduction};
}
