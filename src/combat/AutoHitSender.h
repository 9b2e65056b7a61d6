#pragma once
#include "combat/HitData.h"
#include "toolkit/KTimer.h"

class Hitbox;

// Sends a hitbox again and again while it is switched on: fire, poison, blades.
class AutoHitSender : public Component {
public:
    static void Describe(Description& sender);

    Event<AutoHitSender&> SendingHit, SentHit;
    float CritChance = 0;  // percent
    float CritDamageMultiply = 1;
    float HitInterval = 0.3f, IntervalRandomDelay = 0.1f;  // seconds
    Ref<class Hitbox> Hitbox;
    struct HitData HitData{.damage = 1};
    Team CollideWith = Team::Enemy;

private:
    void OnWake() override;
    void OnEnable() override { StartHitTimer(); }
    void OnDisable() override { _hitTimer.Stop(false); }
    void StartHitTimer();
    void OnHitTimerFinished();
    KTimer _hitTimer{*this};
};
