#include "assets/Content.h"
#include "combat/enemies/CrowdMember.h"
#include "combat/enemies/DepthOrder.h"
#include "combat/enemies/EnemyAttackSystems.h"
#include "combat/enemies/EnemyBullet.h"
#include "combat/enemies/EnemyBulletAbsorber.h"
#include "combat/enemies/EnemyDestination.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "combat/enemies/EnemyPool.h"
#include "combat/enemies/EnemyShootAttackSystem.h"
#include "combat/enemies/FindEnemyManager.h"
#include "combat/enemies/GroundShaker.h"

void RegisterEnemies() {
    Content::Register<CrowdMember, DepthOrder, EnemyArcaneMageAttackSystem, EnemyAttackSystemDummy, EnemyBullet, EnemyBulletAbsorber, EnemyDestination,
                      EnemyEntity, EnemyLongRangeAttackSystem, EnemyManager, EnemyPool, EnemyShootAttackSystem, EnemyShortRangeAttackSystem,
                      EnemySuicideAttackSystem, FindEnemyManager, GroundShaker>();
}
