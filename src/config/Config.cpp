#include "config/Config.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/RarityData.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/ChestTables.h"
#include "config/tables/ProgressTables.h"
#include "config/tables/ShopTables.h"
#include "config/tables/TaskTables.h"
#include "config/tables/UnitTables.h"

void RegisterConfig() {
    Content::Register<MasterConfig, LevelDataContainer, RarityData>();
    ConfigManager::Register<ChapterConfigTable, ChapterConversionConfigTable, LevelConfigTable, LoopDiffConfigTable, WaveConfigTable, EnemyConfigTable,
        APSConst, CommonConst, GameConst, GridConst>();
    ConfigManager::Register<HeroConfigTable, HeroLevelConversionConfigTable, HeroLevelCostConfigTable, SkillConfigTable, SkillDataConfigTable,
        SuperChestConfigTable, SuperChestSpawnConfigTable, CommanderConfigTable, PredefinedSkillsConst>();
    ConfigManager::Register<ArtifactConfigTable, ArtifactCostConfigTable, PlayerLevelConfigTable, FunctionUnlockConfigTable, ArtifactConst>();
    ConfigManager::Register<BoxConfigTable, ChapteBoxConfigTable, ChapterBoxRewardConfigTable, ChestConfigTable, ChestPityConfigTable, ChestpoolConfigTable,
        ItemConfigTable, ChapterBoxConst, ChestPityConst>();
    ConfigManager::Register<ActivityConfigTable, BattlePassConfigTable, BattlePassLevelConfigTable, ShopDailyOfferConfigTable, PackageConfigTable,
        PackageBlundleConfigTable, PackageTriggerConfigTable, BattlePassConst, DailyOfferConst, PackageConst>();
    ConfigManager::Register<TaskConfigTable, TaskPoolConfigTable, TaskTypeConfigTable, TaskBoxRewardConfigTable, SevenDayTaskConfigTable,
        SevenDayBoxRewardConfigTable, OfflineRewardConfigTable, TaskConst, NewbieSevenDayTaskConst, OfflineConst>();
}
