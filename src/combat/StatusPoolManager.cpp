#include "combat/StatusPoolManager.h"
#include "combat/ExplodeAreaEntity.h"
#include "units/towers/FireEntity.h"
#include "units/towers/IceShatterEntity.h"

void StatusPoolManager::Describe(Description& manager) {
    manager.Fields<&StatusPoolManager::firePool, &StatusPoolManager::bombExplosion, &StatusPoolManager::laserExplosion,
                   &StatusPoolManager::iceShatterPool>();
}

template <class T>
T* StatusPoolManager::Take(Ref<EzPool> StatusPoolManager::* pool, SceneObject* parent, Vector position,
                           Rotation rotation) {
    const StatusPoolManager* manager = Instance();
    T* effect = manager && manager->*pool ? (manager->*pool)->GetPoolObject<T>(parent) : nullptr;
    if (!effect) return nullptr;
    effect->Object().SetWorldPosition(position);
    effect->Object().SetWorldRotation(rotation);
    effect->Object().SetActive(true);  // what it shows begins where it is now
    return effect;
}

FireEntity* StatusPoolManager::GetFireEntity(SceneObject* parent, Vector position, Rotation rotation) {
    return Take<FireEntity>(&StatusPoolManager::firePool, parent, position, rotation);
}
ExplodeAreaEntity* StatusPoolManager::GetBombExplosionEntity(SceneObject* parent, Vector position, Rotation rotation) {
    return Take<ExplodeAreaEntity>(&StatusPoolManager::bombExplosion, parent, position, rotation);
}
ExplodeAreaEntity* StatusPoolManager::GetLaserExplosionEntity(SceneObject* parent, Vector position, Rotation rotation) {
    return Take<ExplodeAreaEntity>(&StatusPoolManager::laserExplosion, parent, position, rotation);
}
IceShatterEntity* StatusPoolManager::GetIceShatterEntity(SceneObject* parent, Vector position, Rotation rotation) {
    return Take<IceShatterEntity>(&StatusPoolManager::iceShatterPool, parent, position, rotation);
}
