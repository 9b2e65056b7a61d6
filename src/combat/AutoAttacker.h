#pragma once
#include "combat/ProcessedModule.h"
#include "toolkit/Singletons.h"

class Attacker;
class HittableTarget;

// Lets the attacker beside it strike again and again while it has a target: it winds up, delivers, recovers, and cools
// down after each burst. A phase lasts at least its time; what the last frame took too much is dropped.
class AutoAttacker : public ProcessedModule {
public:
    static void Describe(Description& attacker);
    enum class AttackPhase { Idle, WindingUp, Delivering, Recovering, CoolingDown };

    void Register();
    void Unregister();
    void Stop();
    void Disconnect();  // nobody hears any more of its attacks

    float WindupDuration = 0.5f, DeliveryDuration = 0.1f, RecoveryDuration = 0.2f, CooldownDuration = 0;  // seconds
    int BurstCount = 1;
    float BurstInterval = 0.2f;
    int BurstIndex = 0;
    float Timer = 0;
    AttackPhase Phase = AttackPhase::Idle;

    // With its present target.
    Event<HittableTarget*> WindingUp, Delivering, Recovering, Recovered, CoolingDown, CooledDown, Stopped;

private:
    friend class AutoAttackerJobHandler;
    void OnWake() override;
    void OnSetTarget(HittableTarget* target);
    void Advance(float seconds);
    void Enter(AttackPhase phase, float seconds, const Event<HittableTarget*>& event);
    void Deliver();
    void Recover();
    HittableTarget* Target() const;

    Ref<Attacker> attacker;
    bool _isRegistered = false;
};

class AutoAttackerJobHandler : public SingletonNonpersistent<AutoAttackerJobHandler> {
private:
    friend class AutoAttacker;
    void OnFrame() override;
    std::vector<Ref<AutoAttacker>> _autoAttackers;
};
