#include "config/tables/UnitTables.h"

void HeroConfig::Describe(Description& row) {
    row.Fields<&HeroConfig::Id, &HeroConfig::HeroName, &HeroConfig::UnitCategory, &HeroConfig::TargetType,
               &HeroConfig::AttackPattern, &HeroConfig::UnlockChapterIndex, &HeroConfig::UnlockType,
               &HeroConfig::StartingLevel, &HeroConfig::Ricochet, &HeroConfig::EchoShot, &HeroConfig::SplitBullet,
               &HeroConfig::ReceiveSupportBuff, &HeroConfig::CanBeRecycled, &HeroConfig::Price, &HeroConfig::FillCount,
               &HeroConfig::LevelValue, &HeroConfig::Skills, &HeroConfig::OfflineRatio, &HeroConfig::UniqueId>();
}

void HeroLevelConversionConfig::Describe(Description& row) {
    row.Fields<&HeroLevelConversionConfig::Id, &HeroLevelConversionConfig::New>();
}

void HeroLevelCostConfig::Describe(Description& row) {
    row.Fields<&HeroLevelCostConfig::Id, &HeroLevelCostConfig::GoldCost, &HeroLevelCostConfig::CardCost,
               &HeroLevelCostConfig::PlayerExp>();
}

void SkillConfig::Describe(Description& row) {
    row.Fields<&SkillConfig::Id, &SkillConfig::SkillName, &SkillConfig::SkillAddType>();
}

void SkillDataConfig::Describe(Description& row) {
    row.Fields<&SkillDataConfig::Id, &SkillDataConfig::SkillId, &SkillDataConfig::SkillAddType,
               &SkillDataConfig::HeroId, &SkillDataConfig::Des1, &SkillDataConfig::Des2, &SkillDataConfig::DesKey,
               &SkillDataConfig::SettingDesKey, &SkillDataConfig::Star, &SkillDataConfig::UpperLimit,
               &SkillDataConfig::BaseWeight, &SkillDataConfig::ValueWeight1, &SkillDataConfig::ValueWeight2,
               &SkillDataConfig::ValueWeight3, &SkillDataConfig::ValueWeight4, &SkillDataConfig::Refresh>();
}

void SuperChestConfig::Describe(Description& row) {
    row.Fields<&SuperChestConfig::Id, &SuperChestConfig::SkillCount, &SuperChestConfig::ChestAnimationName,
               &SuperChestConfig::SkillWeight>();
}

void SuperChestSpawnConfig::Describe(Description& row) {
    row.Fields<&SuperChestSpawnConfig::Id, &SuperChestSpawnConfig::ChapterIndex, &SuperChestSpawnConfig::AddWeight,
               &SuperChestSpawnConfig::ChestWeight>();
}

void CommanderConfig::Describe(Description& row) {
    row.Fields<&CommanderConfig::Id, &CommanderConfig::Name, &CommanderConfig::UnlockChapter,
               &CommanderConfig::UnlockLevel, &CommanderConfig::UnlockGemCost, &CommanderConfig::StartingLevel,
               &CommanderConfig::NeedGold, &CommanderConfig::NeedPieces, &CommanderConfig::UniqueId>();
}

void PredefinedSkillsConst::Describe(Description& keys) {
    keys.Fields<&PredefinedSkillsConst::FirstPredefinedSkills, &PredefinedSkillsConst::SecondPredefinedSkills,
                &PredefinedSkillsConst::ThiredPredefinedSkills>();
}
