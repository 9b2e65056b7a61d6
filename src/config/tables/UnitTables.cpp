#include "config/tables/UnitTables.h"

void HeroConfig::Describe(Description& row) {
    Cells<&HeroConfig::Id, &HeroConfig::HeroName, &HeroConfig::UnitCategory, &HeroConfig::TargetType,
          &HeroConfig::AttackPattern, &HeroConfig::UnlockChapterIndex, &HeroConfig::UnlockType,
          &HeroConfig::StartingLevel, &HeroConfig::Ricochet, &HeroConfig::EchoShot, &HeroConfig::SplitBullet,
          &HeroConfig::ReceiveSupportBuff, &HeroConfig::CanBeRecycled, &HeroConfig::Price, &HeroConfig::FillCount,
          &HeroConfig::LevelValue, &HeroConfig::Skills, &HeroConfig::OfflineRatio, &HeroConfig::UniqueId>(row);
}

void HeroLevelConversionConfig::Describe(Description& row) {
    Cells<&HeroLevelConversionConfig::Id, &HeroLevelConversionConfig::New>(row);
}

void HeroLevelCostConfig::Describe(Description& row) {
    Cells<&HeroLevelCostConfig::Id, &HeroLevelCostConfig::GoldCost, &HeroLevelCostConfig::CardCost,
          &HeroLevelCostConfig::PlayerExp>(row);
}

void SkillConfig::Describe(Description& row) {
    Cells<&SkillConfig::Id, &SkillConfig::SkillName, &SkillConfig::SkillAddType>(row);
}

void SkillDataConfig::Describe(Description& row) {
    Cells<&SkillDataConfig::Id, &SkillDataConfig::SkillId, &SkillDataConfig::SkillAddType, &SkillDataConfig::HeroId,
          &SkillDataConfig::Des1, &SkillDataConfig::Des2, &SkillDataConfig::DesKey, &SkillDataConfig::SettingDesKey,
          &SkillDataConfig::Star, &SkillDataConfig::UpperLimit, &SkillDataConfig::BaseWeight,
          &SkillDataConfig::ValueWeight1, &SkillDataConfig::ValueWeight2, &SkillDataConfig::ValueWeight3,
          &SkillDataConfig::ValueWeight4, &SkillDataConfig::Refresh>(row);
}

void SuperChestConfig::Describe(Description& row) {
    Cells<&SuperChestConfig::Id, &SuperChestConfig::SkillCount, &SuperChestConfig::ChestAnimationName,
          &SuperChestConfig::SkillWeight>(row);
}

void SuperChestSpawnConfig::Describe(Description& row) {
    Cells<&SuperChestSpawnConfig::Id, &SuperChestSpawnConfig::ChapterIndex, &SuperChestSpawnConfig::AddWeight,
          &SuperChestSpawnConfig::ChestWeight>(row);
}

void CommanderConfig::Describe(Description& row) {
    Cells<&CommanderConfig::Id, &CommanderConfig::Name, &CommanderConfig::UnlockChapter, &CommanderConfig::UnlockLevel,
          &CommanderConfig::UnlockGemCost, &CommanderConfig::StartingLevel, &CommanderConfig::NeedGold,
          &CommanderConfig::NeedPieces, &CommanderConfig::UniqueId>(row);
}

void PredefinedSkill::Describe(Description& skill) {
    skill.Fields<&PredefinedSkill::Skill, &PredefinedSkill::Quality>();
}

PredefinedSkill PredefinedSkill::Parse(std::string_view text) {
    const std::vector<std::string_view> parts = Split(text, ':');
    PredefinedSkill skill;
    if (parts.size() != 2 || !ParseNumber(parts[0], skill.Skill.id) || !ParseNumber(parts[1], skill.Quality)) {
        PassOver(Text("'", text, "' is no row with a quality"));
        return {};
    }
    ReadCell(skill.Skill, parts[0]);
    return skill;
}

void PredefinedSkillsConst::Describe(Description& keys) {
    Cells<&PredefinedSkillsConst::FirstPredefinedSkills, &PredefinedSkillsConst::SecondPredefinedSkills,
          &PredefinedSkillsConst::ThiredPredefinedSkills>(keys);
}
