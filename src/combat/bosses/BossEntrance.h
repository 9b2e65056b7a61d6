#pragma once
#include "combat/bosses/BossBehavior.h"
#include "toolkit/KTimer.h"

// A boss whom a wave brings strides to his place, and nothing reaches him before he stands there. From then on he lasts
// some seconds, however strong the board is: long enough to show what he does.
class BossEntrance : public BossBehavior {
public:
    static void Describe(Description& entrance);
    void Begin();

private:
    void OnWake() override;
    void OnReadyToAttack() override;
    void OnDeath() override;
    void SetUntouchable(bool isUntouchable);
    void StandFirm(const struct HitData& hit);

    float _shortestStand = 20;  // seconds
    Ref<class ParticleEffect> _guardVfx;

    bool _isEntering = false;
    KTimer _stand{*this};
};
