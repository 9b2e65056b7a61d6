#include "config/tables/CampaignTables.h"

void ChapterConfig::Describe(Description& row) {
    row.Fields<&ChapterConfig::Id, &ChapterConfig::ChapterLevelList, &ChapterConfig::ResistanceCount,
               &ChapterConfig::WeaknessCount, &ChapterConfig::EnvironmentType, &ChapterConfig::ChestConfigNormal,
               &ChapterConfig::ChestConfigEpic, &ChapterConfig::ChapterBoxList>();
}

void ChapterConversionConfig::Describe(Description& row) {
    row.Fields<&ChapterConversionConfig::Id, &ChapterConversionConfig::New>();
}

void LevelConfig::Describe(Description& row) {
    row.Fields<&LevelConfig::Id, &LevelConfig::WaveList, &LevelConfig::PredefinedCellBlockList, &LevelConfig::GridInfo,
               &LevelConfig::RewardList, &LevelConfig::LevelHPMultiplier, &LevelConfig::CardPoolID,
               &LevelConfig::AgvEnemyPower, &LevelConfig::APS, &LevelConfig::RequiredPower,
               &LevelConfig::InitialCoinAmount, &LevelConfig::EachWaveExpOrb, &LevelConfig::FinalWaveExpOrb>();
}

void LoopDiffConfig::Describe(Description& row) {
    row.Fields<&LoopDiffConfig::Id, &LoopDiffConfig::PrefabName, &LoopDiffConfig::ChapterMultiplier,
               &LoopDiffConfig::LevelMultiplier, &LoopDiffConfig::WaveMultiplier, &LoopDiffConfig::ChapterBoxList>();
}

void WaveConfig::Describe(Description& row) {
    row.Fields<&WaveConfig::Id, &WaveConfig::EnemyWaveInfoList, &WaveConfig::IsExtra, &WaveConfig::PredefinedSkillList,
               &WaveConfig::HpRatio, &WaveConfig::AttackRatio, &WaveConfig::TotalExp, &WaveConfig::TotalCoin>();
}

void EnemyConfig::Describe(Description& row) {
    row.Fields<&EnemyConfig::Id, &EnemyConfig::Des, &EnemyConfig::PrefabName, &EnemyConfig::EnemyCategory,
               &EnemyConfig::Hp, &EnemyConfig::Atk, &EnemyConfig::Exp, &EnemyConfig::ExtraBehavior>();
}

void APSConst::Describe(Description& keys) { keys.Fields<&APSConst::APSOpen>(); }

void CommonConst::Describe(Description& keys) {
    keys.Fields<&CommonConst::ChestPrice1, &CommonConst::ChestPrice2, &CommonConst::GameChestConfigId,
                &CommonConst::GoldConversionLimit, &CommonConst::NewChestLogin, &CommonConst::UnitMaxLevel,
                &CommonConst::UnitMaxLevelValue>();
}

void GameConst::Describe(Description& keys) { keys.Fields<&GameConst::NewLevelHPValue>(); }

void GridConst::Describe(Description& keys) { keys.Fields<&GridConst::PipeBallConfig>(); }
