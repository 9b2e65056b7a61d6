#pragma once
#include "render/Renderer.h"

// The flames around a burning projectile.
class BurnVFX : public Component {
public:
    static void Describe(Description& flames);
    void Play() { BurnParticle->Play(); }
    void Stop() { BurnParticle->Stop(); }

private:
    Ref<ParticleEffect> BurnParticle;
};

// Whether a projectile has caught fire. Abilities set it alight, and say what that does.
class BulletStatusEffect : public Component {
public:
    static void Describe(Description& status);
    void StartBurning();
    void StopBurn();
    void OnReset() { StopBurn(); }

    bool IsBurning = false;

private:
    Ref<class BurnVFX> BurnVFX;
};
