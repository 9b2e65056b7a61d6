/*
 * Turns an explosion into one hitbox hit: Explode prepares the collider and the hit, and each
 * target struck comes back through OnHitSuccess to the callback given.
 */
#include "combat/ExplodeAreaEntity.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/RPGCollider.h"
#include "render/Renderer.h"
#include "toolkit/Signal.h"

void ExplodeAreaEntity::Describe(Description& explosion) {
    explosion.Fields<&ExplodeAreaEntity::RpgCollider, &ExplodeAreaEntity::Hitbox, &ExplodeAreaEntity::ExplodeVFX,
                     &ExplodeAreaEntity::ExplodeSFX>();
}

void ExplodeAreaEntity::OnWake() { Hitbox->OnHitSuccess.Add<&ExplodeAreaEntity::OnHitSuccess>(this); }

void ExplodeAreaEntity::Explode(const HitData& hit, Callback<HittableTarget&> onHit, float radius) {
    OnHitEvent = std::move(onHit);
    RpgCollider->SetCollisionRadius(radius);
    Hitbox->HitData = hit;
    // This only queues the hit. A second explosion before the next pass replaces radius, hit and
    // callback of the first.
    Hitbox->SendHit();
    if (ExplodeVFX) ExplodeVFX->Play();
    Emit(ExplodeSFX);
}

void ExplodeAreaEntity::OnHitSuccess(HittableTarget& target) { OnHitEvent(target); }
