/*
 * Looks up the pool of a kind and takes an enemy from it; null without a pool.
 */
#include "combat/enemies/EnemyPool.h"
#include "combat/enemies/EnemyEntity.h"

void EnemyPool::Describe(Description& pool) { pool.Fields<&EnemyPool::_pools>(); }

EnemyEntity* EnemyPool::GetEnemy(const UniqueKey& key) {
    const EnemyPool* pool = Instance();
    return pool && pool->_pools.ContainsKey(key) ? pool->_pools.GetValue(key)->GetPoolObject<EnemyEntity>() : nullptr;
}
