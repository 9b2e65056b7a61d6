#pragma once
#include "combat/HittableTarget.h"
#include "toolkit/Singletons.h"

// All targets of the fight, by side, in the order in which they came.
class HittableTargetManager : public SingletonNonpersistent<HittableTargetManager> {
public:
    static void RegisterHittableTarget(HittableTarget& target);
    static void UnregisterHittableTarget(HittableTarget& target);
    const std::vector<Ref<HittableTarget>>& Targets(Team team) const { return team == Team::Enemy ? EnemyTargets : PlayerTargets; }

    std::vector<Ref<HittableTarget>> HittableTargets, PlayerTargets, EnemyTargets;
    Event<HittableTarget&> RegisteredHittableTarget, UnregisteredHittableTarget;
};
