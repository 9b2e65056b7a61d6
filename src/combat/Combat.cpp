/*
 * Registers the component types of combat with Content through a single call, RegisterCombat,
 * which first has the enemies and the feedback register theirs.
 */
#include "combat/Combat.h"
#include "assets/Content.h"
#include "combat/AreaScanner.h"
#include "combat/AutoAttacker.h"
#include "combat/AutoHitSender.h"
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
void RegisterEnemies();
// Declared by hand and not through a header: if a definition takes other parameters, only the
// linker notices.
void RegisterFeedback();

void RegisterCombat() {
    RegisterEnemies();
    RegisterFeedback();
    // The list is longer than the includes, as types such as HitboxJobHandler share a header with
    // the component they serve.
    Content::Register<AreaScanner, AreaScannerJobHandler, Attacker, AutoAttacker, AutoAttackerJobHandler, AutoHitSender, BulletJobHandler, Damagable, ExplodeAreaEntity,
                      Hitbox, HitboxJobHandler, HittableTarget, HittableTargetManager, MeleeHitter, Movable, MovableJobHandler, ParticleStopAction,
                      ProcessedModulesController, RPGBullet, RPGBulletShooter, RPGBulletSplitterOnCollision, RPGCollider, RPGTrigger, RPGTriggerJobHandler, StatusPoolManager, TargetScanner,
                      TargetScannerJobHandler, TeamSetter>();
}
