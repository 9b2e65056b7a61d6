#pragma once
#include "toolkit/EzPool.h"

class ExplodeAreaEntity;
class FireEntity;
class IceShatterEntity;

// Short-lived effects that towers, abilities and enemies leave behind. Each comes out of its pool, switched on and at
// its place; whoever takes it starts it.
class StatusPoolManager : public SingletonNonpersistent<StatusPoolManager> {
public:
    static void Describe(Description& manager);
    static FireEntity* GetFireEntity(SceneObject* parent, Vector position, Rotation rotation = {});
    static ExplodeAreaEntity* GetBombExplosionEntity(SceneObject* parent, Vector position, Rotation rotation = {});
    static ExplodeAreaEntity* GetLaserExplosionEntity(SceneObject* parent, Vector position, Rotation rotation = {});
    static IceShatterEntity* GetIceShatterEntity(SceneObject* parent, Vector position, Rotation rotation = {});

private:
    template <class T> static T* Take(Ref<EzPool> StatusPoolManager::* pool, SceneObject* parent, Vector position,
                                      Rotation rotation);
    Ref<EzPool> firePool, bombExplosion, laserExplosion, iceShatterPool;
};
