#pragma once
#include "combat/bosses/BossBehavior.h"

// A boss whom a wave brings strides to his place, and nothing reaches him before he stands there.
class BossEntrance : public BossBehavior {
public:
    static void Describe(Description& entrance);
    void Begin() { SetUntouchable(true); }

private:
    void OnReadyToAttack() override { SetUntouchable(false); }
    void OnDeath() override { SetUntouchable(false); }
    void SetUntouchable(bool isUntouchable);

    Ref<class ParticleEffect> _guardVfx;
};
