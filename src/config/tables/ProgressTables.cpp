#include "config/tables/ProgressTables.h"

void ArtifactConfig::Describe(Description& row) {
    row.Fields<&ArtifactConfig::Id, &ArtifactConfig::Name, &ArtifactConfig::Des, &ArtifactConfig::Icon,
               &ArtifactConfig::DescriptionKey, &ArtifactConfig::SortOrder, &ArtifactConfig::Weight,
               &ArtifactConfig::AddWeight, &ArtifactConfig::MaxLevel, &ArtifactConfig::Property>();
}

void ArtifactCostConfig::Describe(Description& row) {
    row.Fields<&ArtifactCostConfig::Id, &ArtifactCostConfig::CostGold>();
}

void PlayerLevelConfig::Describe(Description& row) {
    row.Fields<&PlayerLevelConfig::Id, &PlayerLevelConfig::ExpRequired, &PlayerLevelConfig::RewardBoxId,
               &PlayerLevelConfig::AttributeBonus, &PlayerLevelConfig::UnitMaxLevel>();
}

void FunctionUnlockConfig::Describe(Description& row) {
    row.Fields<&FunctionUnlockConfig::Id, &FunctionUnlockConfig::UnlockLevel, &FunctionUnlockConfig::ShowObject,
               &FunctionUnlockConfig::Des>();
}

void ArtifactConst::Describe(Description& keys) {
    keys.Fields<&ArtifactConst::DefaultChestPoolBool, &ArtifactConst::DefaultChestPoolId, &ArtifactConst::EquipCoolTime,
                &ArtifactConst::UnlockChapter>();
}
