#include "combat/bosses/BossAttackSystems.h"
#include "combat/bosses/BossBar.h"
#include "combat/bosses/BossBouncingDurian.h"
#include "combat/bosses/BossShields.h"
#include "combat/bosses/FieldMark.h"
#include "combat/bosses/FrostBossBehavior.h"
#include "combat/bosses/JumpBullet.h"
#include "combat/bosses/MinionCaller.h"
#include "combat/bosses/SummonerBossBehavior.h"
#include "combat/bosses/TeleportBossBehavior.h"

void RegisterBosses() {
    Content::Register<BossBar>();
    Content::Register<BossBouncingDurian>();
    Content::Register<BossFlyingLaserBirdAttackSystem>();
    Content::Register<BossMovingSummonerAttackSystem>();
    Content::Register<BossMultiShootAttackSystem>();
    Content::Register<BossPowerScaler>();
    Content::Register<BossShieldEntity>();
    Content::Register<BossShieldHolder>();
    Content::Register<BossSplittingSummonerAttackSystem>();
    Content::Register<FieldMark>();
    Content::Register<FrostBossBehavior>();
    Content::Register<JumpBullet>();
    Content::Register<MinionCaller>();
    Content::Register<SummonerBossBehavior>();
    Content::Register<TeleportBossBehavior>();
}
