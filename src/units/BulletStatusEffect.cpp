#include "units/BulletStatusEffect.h"

void BurnVFX::Describe(Description& flames) { flames.Required<&BurnVFX::BurnParticle>(); }
void BulletStatusEffect::Describe(Description& status) { status.Required<&BulletStatusEffect::BurnVFX>(); }

void BulletStatusEffect::StartBurning() {
    IsBurning = true;
    BurnVFX->Play();
}
void BulletStatusEffect::StopBurn() {
    IsBurning = false;
    BurnVFX->Stop();
}
