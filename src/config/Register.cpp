/*
 * Names the asset and table types of the configuration to the two registries that later find them.
 * Plain assets go to Content, while tables and sets of constants go to ConfigManager, from which
 * other code asks for them by type. The function has no conditions and returns nothing.
 */
#include "config/Register.h"
#include "config/ConfigManager.h"
#include "config/DamageTypeDatabase.h"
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
    // These are found as assets. LevelDataContainer and RarityData are asked for by path through
    // SharedAsset, which falls back to a default object when Content finds none.
    Content::Register<DamageTypeDatabase>();
    Content::Register<MasterConfig>();
    Content::Register<LevelDataContainer>();
    Content::Register<RarityData>();

    // Stages are put together from three of these: a chapter's row lists level ids, a level's row
    // lists wave ids, and each wave's row is parsed into a wave. LevelData follows that chain.
    ConfigManager::Register<ChapterConfigTable>();
    ConfigManager::Register<ChapterConversionConfigTable>();
    ConfigManager::Register<LevelConfigTable>();
    ConfigManager::Register<LoopDiffConfigTable>();
    ConfigManager::Register<WaveConfigTable>();
    ConfigManager::Register<EnemyConfigTable>();
    ConfigManager::Register<APSConst>();
    ConfigManager::Register<CommonConst>();
    ConfigManager::Register<GameConst>();
    ConfigManager::Register<GridConst>();

    // Rewards name rows of heroes and commanders: in "8:12:3" the kind 8 is Unit_Card, so 12 is
    // looked up as a row of HeroConfig.
    ConfigManager::Register<HeroConfigTable>();
    ConfigManager::Register<HeroLevelConversionConfigTable>();
    ConfigManager::Register<HeroLevelCostConfigTable>();
    ConfigManager::Register<SkillConfigTable>();
    ConfigManager::Register<SkillDataConfigTable>();
    ConfigManager::Register<SuperChestConfigTable>();
    ConfigManager::Register<SuperChestSpawnConfigTable>();
    ConfigManager::Register<CommanderConfigTable>();
    ConfigManager::Register<PredefinedSkillsConst>();

    ConfigManager::Register<ArtifactConfigTable>();
    ConfigManager::Register<ArtifactCostConfigTable>();
    ConfigManager::Register<PlayerLevelConfigTable>();
    ConfigManager::Register<FunctionUnlockConfigTable>();
    ConfigManager::Register<ArtifactConst>();

    // Reward pictures come from two of these. A box takes BoxIcon from the BoxConfig row of its
    // id; kinds such as gold or keys take Icon from the ItemConfig row whose number is the kind
    // itself.
    ConfigManager::Register<BoxConfigTable>();
    ConfigManager::Register<ChapteBoxConfigTable>();
    ConfigManager::Register<ChapterBoxRewardConfigTable>();
    ConfigManager::Register<ChestConfigTable>();
    ConfigManager::Register<ChestPityConfigTable>();
    ConfigManager::Register<ChestpoolConfigTable>();
    ConfigManager::Register<ItemConfigTable>();
    ConfigManager::Register<ChapterBoxConst>();
    ConfigManager::Register<ChestPityConst>();

    ConfigManager::Register<ActivityConfigTable>();
    ConfigManager::Register<BattlePassConfigTable>();
    ConfigManager::Register<BattlePassLevelConfigTable>();
    ConfigManager::Register<ShopDailyOfferConfigTable>();
    ConfigManager::Register<PackageConfigTable>();
    ConfigManager::Register<PackageBlundleConfigTable>();
    ConfigManager::Register<PackageTriggerConfigTable>();
    ConfigManager::Register<BattlePassConst>();
    ConfigManager::Register<DailyOfferConst>();
    ConfigManager::Register<PackageConst>();

    // TaskPoolConfig can be named by group as well as by row: a GroupOf cell is accepted as soon
    // as one row has the number in that column.
    ConfigManager::Register<TaskConfigTable>();
    ConfigManager::Register<TaskPoolConfigTable>();
    ConfigManager::Register<TaskTypeConfigTable>();
    ConfigManager::Register<TaskBoxRewardConfigTable>();
    ConfigManager::Register<SevenDayTaskConfigTable>();
    ConfigManager::Register<SevenDayBoxRewardConfigTable>();
    ConfigManager::Register<OfflineRewardConfigTable>();
    ConfigManager::Register<TaskConst>();
    ConfigManager::Register<NewbieSevenDayTaskConst>();
    ConfigManager::Register<OfflineConst>();
}
