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

    struct Guest {
        Ref<HittableTarget> target;
        int registration;
    };
    std::vector<Guest> _inside;  // by registration
};

class RPGTriggerJobHandler : public SingletonNonpersistent<RPGTriggerJobHandler> {
private:
    friend class RPGTrigger;
    struct Change {
        size_t trigger;
        RPGTrigger::Guest guest;
        bool hasEntered;
    };
    void OnFixedStep() override;
    void Compare(size_t number);
    void Tell(const Change& change) const;
    std::vector<Ref<RPGTrigger>> _triggers;
    std::vector<RPGTrigger::Guest> _now;
    std::vector<Change> _changes;
};
