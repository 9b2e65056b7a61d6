#include "combat/Register.h"
#include "assets/Content.h"
#include "combat/AreaScanner.h"
#include "combat/AutoAttacker.h"
#include "combat/AutoHitSender.h"
#include "combat/Boundary.h"
#include "combat/BulletJobHandler.h"
#include "combat/Damagable.h"
#include "combat/ExplodeAreaEntity.h"
#include "combat/Hitbox.h"
#include "combat/HittableTargetManager.h"
#include "combat/MovableJobHandler.h"
#include "combat/ParticleStopAction.h"
#include "combat/RPGBulletShooter.h"
#include "combat/RPGTrigger.h"
#include "combat/StatusPoolManager.h"
#include "combat/TargetScanner.h"
#include "combat/TeamSetter.h"

// Each in its folder's Register.cpp.
void RegisterBosses();
void RegisterEnemies();
void RegisterFeedback();

void RegisterCombat() {
    RegisterBosses();
    RegisterEnemies();
    RegisterFeedback();
    Content::Register<AreaScanner>();
    Content::Register<AreaScannerJobHandler>();
    Content::Register<Attacker>();
    Content::Register<AutoAttacker>();
    Content::Register<AutoAttackerJobHandler>();
    Content::Register<AutoHitSender>();
    Content::Register<Boundary>();
    Content::Register<BulletJobHandler>();
    Content::Register<Damagable>();
    Content::Register<ExplodeAreaEntity>();
    Content::Register<Hitbox>();
    Content::Register<HitboxJobHandler>();
    Content::Register<HittableTarget>();
    Content::Register<HittableTargetManager>();
    Content::Register<MeleeHitter>();
    Content::Register<Movable>();
    Content::Register<MovableJobHandler>();
    Content::Register<ParticleStopAction>();
    Content::Register<ProcessedModulesController>();
    Content::Register<RPGBullet>();
    Content::Register<RPGBulletShooter>();
    Content::Register<RPGBulletSplitterOnCollision>();
    Content::Register<RPGCollider>();
    Content::Register<RPGTrigger>();
    Content::Register<RPGTriggerJobHandler>();
    Content::Register<StatusPoolManager>();
    Content::Register<TargetScanner>();
    Content::Register<TargetScannerJobHandler>();
    Content::Register<TeamSetter>();
}
