#include "combat/ParticleStopAction.h"
#include "render/Renderer.h"

void ParticleStopAction::Describe(Description& action) { action.Fields<&ParticleStopAction::OnStop>(); }

void ParticleStopAction::OnWake() {
    if (auto* effect = Get<ParticleEffect>()) effect->OnStopped.Add<&ParticleStopAction::OnStopped>(this);
}
