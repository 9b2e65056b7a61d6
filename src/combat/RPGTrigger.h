#pragma once
#include "combat/HitData.h"
#include "combat/ProcessedModule.h"
#include "toolkit/Singletons.h"

class HittableTarget;
class RPGCollider;

// Tells who comes into its shape and who leaves it, without hitting anybody. Whoever is paused counts as outside.
class RPGTrigger : public ProcessedModule {
public:
    static void Describe(Description& trigger);

    Event<HittableTarget&> EnteredTarget, ExitedTarget;
    Team ScanTeam = Team::Player;
    Ref<RPGCollider> Collider;

private:
    friend class RPGTriggerJobHandler;
    void OnEnable() override;
    bool _isRegistered = false;
    std::vector<int> _inside;             // registrations of those that overlap it, in rising order
};

class RPGTriggerJobHandler : public SingletonNonpersistent<RPGTriggerJobHandler> {
private:
    friend class RPGTrigger;
    void OnFixedStep() override;
    std::vector<Ref<RPGTrigger>> _triggers;
};
