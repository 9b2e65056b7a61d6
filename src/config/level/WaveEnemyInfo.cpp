#include "config/level/WaveEnemyInfo.h"
#include "config/tables/CampaignTables.h"

void WaveEnemyInfo::Describe(Description& info) {
    info.Fields<&WaveEnemyInfo::StartAfterPreviousWavePercentage, &WaveEnemyInfo::EnemySpawnType,
                &WaveEnemyInfo::EnemyCategory, &WaveEnemyInfo::SpawnCount, &WaveEnemyInfo::SpawnDelayEnemy,
                &WaveEnemyInfo::EnemyPrefab, &WaveEnemyInfo::EnemyPrefabId>();
}

WaveEnemyInfo WaveEnemyInfo::Parse(std::string_view text) {
    const Entry parts(text, 7, 7);
    return {parts.Float(0),
            parts.As<::EnemySpawnType>(1),
            parts.As<::EnemyCategory>(2),
            parts.Int(3),
            parts.Float(4),
            parts.Read<AssetName<TemplateFile>>(5).Find(),
            parts.Read<RowOf<EnemyConfig>>(6)};
}

const EnemyConfig* WaveEnemyInfo::GetEnemyConfig() const {
    return ConfigManager::FindRow<EnemyConfigTable>(EnemyPrefabId);
}
