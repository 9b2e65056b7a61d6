#include "config/tables/CampaignTables.h"
#include "config/tables/ChestTables.h"

void ChapterConfig::Describe(Description& row) {
    Cells<&ChapterConfig::Id, &ChapterConfig::ChapterLevelList, &ChapterConfig::ResistanceCount,
          &ChapterConfig::WeaknessCount, &ChapterConfig::EnvironmentType, &ChapterConfig::ChestConfigNormal,
          &ChapterConfig::ChestConfigEpic, &ChapterConfig::ChapterBoxList>(row);
}

void ChapterConversionConfig::Describe(Description& row) {
    Cells<&ChapterConversionConfig::Id, &ChapterConversionConfig::New>(row);
}

void LevelConfig::Describe(Description& row) {
    Cells<&LevelConfig::Id, &LevelConfig::WaveList, &LevelConfig::PredefinedCellBlockList, &LevelConfig::GridInfo,
          &LevelConfig::RewardList, &LevelConfig::LevelHPMultiplier, &LevelConfig::CardPoolID,
          &LevelConfig::AgvEnemyPower, &LevelConfig::APS, &LevelConfig::RequiredPower, &LevelConfig::InitialCoinAmount,
          &LevelConfig::EachWaveExpOrb, &LevelConfig::FinalWaveExpOrb>(row);
}

void LoopDiffConfig::Describe(Description& row) {
    Cells<&LoopDiffConfig::Id, &LoopDiffConfig::PrefabName, &LoopDiffConfig::ChapterMultiplier,
          &LoopDiffConfig::LevelMultiplier, &LoopDiffConfig::WaveMultiplier, &LoopDiffConfig::ChapterBoxList>(row);
}

void WaveConfig::Describe(Description& row) {
    Cells<&WaveConfig::Id, &WaveConfig::EnemyWaveInfoList, &WaveConfig::IsExtra, &WaveConfig::PredefinedSkillList,
          &WaveConfig::HpRatio, &WaveConfig::AttackRatio, &WaveConfig::TotalExp, &WaveConfig::TotalCoin>(row);
}

void EnemyConfig::Describe(Description& row) {
    Cells<&EnemyConfig::Id, &EnemyConfig::Des, &EnemyConfig::PrefabName, &EnemyConfig::EnemyCategory, &EnemyConfig::Hp,
          &EnemyConfig::Atk, &EnemyConfig::Exp, &EnemyConfig::ExtraBehavior>(row);
}

void APSConst::Describe(Description& keys) { Cells<&APSConst::APSOpen>(keys); }

void CommonConst::Describe(Description& keys) {
    Cells<&CommonConst::ChestPrice1, &CommonConst::ChestPrice2, &CommonConst::GameChestConfigId,
          &CommonConst::GoldConversionLimit, &CommonConst::NewChestLogin, &CommonConst::UnitMaxLevel,
          &CommonConst::UnitMaxLevelValue>(keys);
}

void GameConst::Describe(Description& keys) { Cells<&GameConst::NewLevelHPValue>(keys); }

void GridConst::Describe(Description& keys) { Cells<&GridConst::PipeBallConfig>(keys); }
