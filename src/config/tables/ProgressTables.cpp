#include "config/tables/ProgressTables.h"
#include "config/tables/ChestTables.h"
#include "render/Sprite.h"

void ArtifactConfig::Describe(Description& row) {
    Cells<&ArtifactConfig::Id, &ArtifactConfig::Name, &ArtifactConfig::Des, &ArtifactConfig::Icon,
          &ArtifactConfig::DescriptionKey, &ArtifactConfig::SortOrder, &ArtifactConfig::Weight,
          &ArtifactConfig::AddWeight, &ArtifactConfig::MaxLevel, &ArtifactConfig::Property>(row);
}

void ArtifactCostConfig::Describe(Description& row) {
    Cells<&ArtifactCostConfig::Id, &ArtifactCostConfig::CostGold>(row);
}

void PlayerLevelConfig::Describe(Description& row) {
    Cells<&PlayerLevelConfig::Id, &PlayerLevelConfig::ExpRequired, &PlayerLevelConfig::RewardBoxId,
          &PlayerLevelConfig::AttributeBonus, &PlayerLevelConfig::UnitMaxLevel>(row);
}

void FunctionUnlockConfig::Describe(Description& row) {
    Cells<&FunctionUnlockConfig::Id, &FunctionUnlockConfig::UnlockLevel, &FunctionUnlockConfig::ShowObject,
          &FunctionUnlockConfig::Des>(row);
}

void ArtifactConst::Describe(Description& keys) {
    Cells<&ArtifactConst::DefaultChestPoolBool, &ArtifactConst::DefaultChestPoolId, &ArtifactConst::EquipCoolTime,
          &ArtifactConst::UnlockChapter>(keys);
}
