#pragma once
#include "toolkit/EzPool.h"

// The pools of all kinds of enemies that a scene may see.
class EnemyPool : public SingletonNonpersistent<EnemyPool> {
public:
    static void Describe(Description& pool);
    static class EnemyEntity* GetEnemy(const UniqueKey& key);  // neither placed nor switched on

private:
    UniqueKeyDictionary<Ref<EzPool>> _pools;
};
