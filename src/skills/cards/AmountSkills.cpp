#include "skills/cards/AmountSkills.h"
#include "battle/CoinManager.h"
#include "battle/WallManager.h"
#include "skills/SkillSet.h"
#include "units/data/UnitData.h"

void AmountSkill::DescribeAs(Description& skill, std::string_view amountName) {
    SkillDataBase::Describe(skill);
    skill.FieldNamed<&AmountSkill::_amount>(amountName);
}

void SkillDataIncreaseDamage::Describe(Description& skill) {
    DescribeAs(skill, "DamagePercentage");
    skill.Fields<&SkillDataIncreaseDamage::RequiredFailCount, &SkillDataIncreaseDamage::StartingLevel>();
}
bool SkillDataIncreaseDamage::IsAvailable() {
    if (IsRewardedAd && (!IsAllowed() || !IsUnderCap() || CurrentChapterIndex() < StartingLevel)) return false;
    return FailCount() >= RequiredFailCount && Roll();
}
void SkillDataIncreaseDamage::Add(float percent) {
    Run().DamageMultiplier.AddValue(percent / 100);
    SkillVfxHelper::ShowDamagePlusOnAllTowers();
}

void SupportedSkill::Describe(Description& skill) {
    DescribeAs(skill, "AddValue");
    skill.Fields<&SupportedSkill::SupportUnits>();
}
bool SupportedSkill::IsAvailable() {
    const auto gains = [this](const UnitData* unit) {
        return std::ranges::count(SupportUnits, unit, &Ref<UnitData>::Get) > 0;
    };
    return std::ranges::any_of(DeckUnits(), gains) && Roll();
}

void SkillDataMaxHPUp::Add(float health) {
    WallManager& wall = *WallManager::Instance();
    wall.SetMaxHP(wall.MaxHealth() + health);
}

void SkillDataBaseHeal::Describe(Description& skill) {
    DescribeAs(skill, "HealPercentage");
    skill.Fields<&SkillDataBaseHeal::MinHealthPercent, &SkillDataBaseHeal::ChanceIfAPSIsMet,
                 &SkillDataBaseHeal::ChanceIfAPSIsNotMet>();
}
bool SkillDataBaseHeal::IsAvailable() {
    if (!IsAllowed() || (IsRewardedAd && !IsUnderCap()) || WallRatio() > MinHealthPercent) return false;
    return Draws(100 * (AreAttemptsUsedUp() ? ChanceIfAPSIsMet : ChanceIfAPSIsNotMet));
}
void SkillDataBaseHeal::Add(float percent) {
    WallManager& wall = *WallManager::Instance();
    wall.AddHealth(wall.MaxHealth() * percent / 100);
}

void SkillDataWallShield::Describe(Description& skill) {
    DescribeAs(skill, "ShieldDuration");
    skill.Fields<&SkillDataWallShield::MinimumHP>();
}
void SkillDataWallShield::Add(float seconds) { WallManager::Instance()->ActivateShield(seconds); }

void SkillDataLifeStealChance::Describe(Description& skill) {
    DescribeAs(skill, "Increment");
    skill.Fields<&SkillDataLifeStealChance::MaxValue>();
}
bool SkillDataLifeStealChance::IsAvailable() {
    constexpr float hurtRatio = 0.8f, offerPercent = 50;
    return Run().LifeStealChancePercent < MaxValue && WallRatio() < hurtRatio && Draws(offerPercent);
}

void SkillDataEnemySpeed::Describe(Description& skill) {
    DescribeAs(skill, "SpeedReducePercent");
    skill.Fields<&SkillDataEnemySpeed::ChanceReduceOnSelect>();
}
void SkillDataEnemySpeed::Add(float percent) {
    Run().EnemyMoveSpeedMultiplier = std::max(Run().EnemyMoveSpeedMultiplier - percent / 100, SlowestPace);
    _currentChance = std::clamp(_currentChance - ChanceReduceOnSelect, 0.f, 100.f);
}

bool SkillDataEXPUP::IsAvailable() { return HasChapterConfig() && Roll(); }

void SkillDataLuckChance::Describe(Description& skill) {
    DescribeAs(skill, "LuckChange");
    skill.Fields<&SkillDataLuckChance::APSMetChance, &SkillDataLuckChance::APSNotMetChance>();
}
bool SkillDataLuckChance::IsAvailable() {
    return HasWonAStage() && !IsLastWave() && Draws(100 * (AreAttemptsUsedUp() ? APSMetChance : APSNotMetChance));
}

void SkillDataGetExtraCoin::Describe(Description& skill) {
    DescribeAs(skill, "CoinAmount");
    skill.Fields<&SkillDataGetExtraCoin::MinimumCoinAmount>();
}
bool SkillDataGetExtraCoin::IsAvailable() {
    return HasWonAStage() && !IsLastWave() && CoinManager::Instance()->CurrentCoinAmount() <= MinimumCoinAmount &&
           Roll();
}
void SkillDataGetExtraCoin::Add(float coins) {
    CoinManager& purse = *CoinManager::Instance();
    purse.FlyCoin(&purse.Object(), coins, 10, 150, 1);
}
