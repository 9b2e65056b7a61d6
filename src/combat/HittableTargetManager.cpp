#include "combat/HittableTargetManager.h"

void HittableTargetManager::RegisterHittableTarget(HittableTarget& target) {
    HittableTargetManager* manager = Instance();
    if (!manager || target.IsRegistered()) return;
    target._registration = ++manager->_lastRegistration;
    manager->HittableTargets.emplace_back(target);
    manager->RegisteredHittableTarget.Raise(target);
    (target.Type == Team::Enemy ? manager->EnemyTargets : manager->PlayerTargets).emplace_back(target);
}

void HittableTargetManager::UnregisterHittableTarget(HittableTarget& target) {
    target._registration = -1;
    HittableTargetManager* manager = Instance();
    if (!manager) return;
    std::erase(manager->HittableTargets, &target);
    manager->UnregisteredHittableTarget.Raise(target);
    std::erase(manager->PlayerTargets, &target);  // its side may have changed since
    std::erase(manager->EnemyTargets, &target);
}

const TargetField& HittableTargetManager::Field(Team team) {
    static const TargetField empty;
    HittableTargetManager* manager = Instance();
    if (!manager) return empty;
    // Another one in each step and frame.
    const long long time = 2 * (Time::Frame() + Time::FixedSteps()) + Time::IsFixedStep();
    if (manager->_fieldTime != time) {
        manager->_fieldTime = time;
        manager->_players.Refresh(manager->PlayerTargets);
        manager->_enemies.Refresh(manager->EnemyTargets);
    }
    return team == Team::Enemy ? manager->_enemies : manager->_players;
}
