#include "skills/cards/BargainSkills.h"
#include "base/Random.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/BallConfig.h"
#include "battle/board/RecycleBin.h"
#include "skills/RunValues.h"
#include "skills/SkillSet.h"
#include "skills/commanders/GameplayCommanderManager.h"
#include "toolkit/Texts.h"

static void AddBallSpeed(float percent) {
    RunValues::Current().BallExtraSpeed += BallConfig::Instance().DefaultSpeed * percent / 100;
}

void SkillDataBallSpeed::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.Fields<&SkillDataBallSpeed::SpeedIncreasePercentMin, &SkillDataBallSpeed::SpeedIncreasePercentMax>();
}
void SkillDataBallSpeed::OnActivate() {
    AddBallSpeed(static_cast<float>(Random::Between(SpeedIncreasePercentMin, SpeedIncreasePercentMax)));
}

// Balls roll at DefaultSpeed times the cell's factor, which is DefaultSpeed as well: what is added is a smaller share.
std::vector<float> SkillDataBallSpeed::GetDescriptionFormatValues() const {
    const float factor = BallConfig::Instance().DefaultSpeed;
    return {std::round(static_cast<float>(SpeedIncreasePercentMin) / factor),
            std::round(static_cast<float>(SpeedIncreasePercentMax) / factor)};
}

void SkillDataMergeBonus::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.Fields<&SkillDataMergeBonus::MaxWaveCompletionPercent, &SkillDataMergeBonus::StartingBonusAmount>();
}
int SkillDataMergeBonus::NextBonus() const {
    return std::max(StartingBonusAmount, RunValues::Current().MergeBonus + 1);
}
void SkillDataMergeBonus::OnActivate() { RunValues::Current().MergeBonus = NextBonus(); }
std::string SkillDataMergeBonus::GetDescriptionOnceTaken() const {
    return Translated(TranslationKey, {RunValues::Current().MergeBonus});
}

void SkillDataBossDamage::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.Fields<&SkillDataBossDamage::BossDamageIncreasePercent, &SkillDataBossDamage::MaxHPReducePercent,
                 &SkillDataBossDamage::MinimumWaveCompletionPercent>();
}
bool SkillDataBossDamage::IsAvailable() {
    return HasWonAStage() && IsBossLevel() && WaveCompletion() >= MinimumWaveCompletionPercent && Roll();
}
void SkillDataBossDamage::OnActivate() {
    RunValues::Current().BossDamageMultiplier += BossDamageIncreasePercent / 100;
    WallManager& wall = *WallManager::Instance();
    wall.SetMaxHP(wall.MaxHealth() * (1 - MaxHPReducePercent / 100));
}
std::vector<float> SkillDataBossDamage::GetDescriptionFormatValues() const {
    return {BossDamageIncreasePercent, MaxHPReducePercent};
}

void SkillDataRecycleRefund::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.Fields<&SkillDataRecycleRefund::RecycleRefundPercent, &SkillDataRecycleRefund::BallSpeedReducePercent,
                 &SkillDataRecycleRefund::StartingChapter>();
}
bool SkillDataRecycleRefund::IsAvailable() {
    return CurrentChapterIndex() >= StartingChapter && !IsLastWave() && Roll();
}
void SkillDataRecycleRefund::OnActivate() {
    if (RecycleBin* bin = RecycleBin::Instance()) bin->SetRecycleReturnValuePercent(RecycleRefundPercent / 100);
    AddBallSpeed(BallSpeedReducePercent);
}
std::vector<float> SkillDataRecycleRefund::GetDescriptionFormatValues() const {
    return {RecycleRefundPercent, BallSpeedReducePercent};
}

void SkillDataHeroMultiUse::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.Fields<&SkillDataHeroMultiUse::PerWaveCount, &SkillDataHeroMultiUse::StartingChapter>();
}
bool SkillDataHeroMultiUse::IsAvailable() {
    return CurrentChapterIndex() >= StartingChapter && WaveManager::Instance()->CurrentWaveIndex > 0 && !IsLastWave() &&
           Roll();
}
void SkillDataHeroMultiUse::OnActivate() {
    GameplayCommanderManager& commander = *GameplayCommanderManager::Instance();
    commander.AllowPerWave = PerWaveCount;
    commander.SetLockedState(false);
}
