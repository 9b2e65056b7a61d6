#pragma once
#include "combat/TargetField.h"
#include "toolkit/Singletons.h"

// All targets of the fight, by side, in the order in which they came.
class HittableTargetManager : public SingletonNonpersistent<HittableTargetManager> {
public:
    static void RegisterHittableTarget(HittableTarget& target);
    static void UnregisterHittableTarget(HittableTarget& target);
    const std::vector<Ref<HittableTarget>>& Targets(Team team) const {
        return team == Team::Enemy ? EnemyTargets : PlayerTargets;
    }

    static const TargetField& Field(Team team);  // for the passes of this step or frame; empty without a fight

    std::vector<Ref<HittableTarget>> HittableTargets, PlayerTargets, EnemyTargets;
    Event<HittableTarget&> RegisteredHittableTarget, UnregisteredHittableTarget;

private:
    TargetField _players, _enemies;
    long long _fieldTime = -1;  // of which step or frame they are
    int _lastRegistration = -1;
};
