#include "skills/cards/AmountSkills.h"
#include "skills/cards/BargainSkills.h"
#include "skills/cards/BoardSkills.h"
#include "skills/cards/TemporarySkills.h"

void RegisterSkillCards() {
    Content::Register<SkillDataAircraftAttackBulletValueAdd>();
    Content::Register<SkillDataAircraftAttackCriticalHitChance>();
    Content::Register<SkillDataAircraftAttackSpeedAdd>();
    Content::Register<SkillDataBallBoost>();
    Content::Register<SkillDataBallSpeed>();
    Content::Register<SkillDataBaseHeal>();
    Content::Register<SkillDataBossDamage>();
    Content::Register<SkillDataBouncerLevelUp>();
    Content::Register<SkillDataBulletSplitChance>();
    Content::Register<SkillDataCriticalChance>();
    Content::Register<SkillDataCriticalDamage>();
    Content::Register<SkillDataCursedGrowth>();
    Content::Register<SkillDataDoubleDeparturet>();
    Content::Register<SkillDataDoubleShootChance>();
    Content::Register<SkillDataEXPUP>();
    Content::Register<SkillDataEnemySpeed>();
    Content::Register<SkillDataEnergyStorageCriticalHitChance>();
    Content::Register<SkillDataEnergyStorageTriggerCount>();
    Content::Register<SkillDataEnergyStorageTriggerTime>();
    Content::Register<SkillDataFillNumberReduce>();
    Content::Register<SkillDataGetExtraCoin>();
    Content::Register<SkillDataHeroMultiUse>();
    Content::Register<SkillDataIncreaseDamage>();
    Content::Register<SkillDataIncreaseDamageForCurrentWave>();
    Content::Register<SkillDataInstaShot>();
    Content::Register<SkillDataLevelUpRandomTower>();
    Content::Register<SkillDataLifeStealChance>();
    Content::Register<SkillDataLuckChance>();
    Content::Register<SkillDataMaxHPUp>();
    Content::Register<SkillDataMergeBonus>();
    Content::Register<SkillDataMissChance>();
    Content::Register<SkillDataPlusOneBall>();
    Content::Register<SkillDataRecycleRefund>();
    Content::Register<SkillDataRemoveRandomObstacle>();
    Content::Register<SkillDataRicochetChance>();
    Content::Register<SkillDataSkillDuration>();
    Content::Register<SkillDataSkillRange>();
    Content::Register<SkillDataWallShield>();
}
