/*
 * Registers the component types of the enemies with Content, one call per type and without any
 * other data.
 */
#include "assets/Content.h"
#include "combat/enemies/CrowdMember.h"
#include "combat/enemies/DepthOrder.h"
#include "combat/enemies/EnemyAttackSystems.h"
#include "combat/enemies/EnemyBullet.h"
#include "combat/enemies/EnemyBulletAbsorber.h"
#include "combat/enemies/EnemyDestination.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyEntitySnake.h"
#include "combat/enemies/EnemyManager.h"
#include "combat/enemies/EnemyPool.h"
#include "combat/enemies/EnemyShieldEntity.h"
#include "combat/enemies/EnemyShootAttackSystem.h"
#include "combat/enemies/EnemySplitOnDeath.h"
#include "combat/enemies/FindEnemyManager.h"
#include "combat/enemies/GroundShaker.h"

// The calls are in alphabetical order, which makes a gap or a double easy to spot; a new component
// gets its line here. EnemyStatus isn't among them: it is no Component, and its constructor needs
// the enemy that it belongs to.
void RegisterEnemies() {
    Content::Register<CrowdMember>();
    Content::Register<DepthOrder>();
    Content::Register<EnemyArcaneMageAttackSystem>();
    Content::Register<EnemyAttackSystemDummy>();
    Content::Register<EnemyBullet>();
    Content::Register<EnemyBulletAbsorber>();
    Content::Register<EnemyDestination>();
    Content::Register<EnemyEntity>();
    Content::Register<EnemyEntitySnake>();
    Content::Register<EnemyLongRangeAttackSystem>();
    Content::Register<EnemyManager>();
    Content::Register<EnemyPool>();
    Content::Register<EnemyShieldEntity>();
    Content::Register<EnemyShootAttackSystem>();
    Content::Register<EnemyShortRangeAttackSystem>();
    Content::Register<EnemySplitOnDeath>();
    Content::Register<EnemySuicideAttackSystem>();
    Content::Register<FindEnemyManager>();
    Content::Register<GroundShaker>();
}
