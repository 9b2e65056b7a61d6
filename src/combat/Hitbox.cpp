/*
 * Strikes everybody inside the hitboxes that were sent, in one pass per frame. The pass first
 * notes each hitbox's hit, place and touched targets, then empties the queue, and only then
 * delivers, so that handlers meet a finished list.
 */
#include "combat/Hitbox.h"
#include "combat/HittableTargetManager.h"
#include "combat/RPGCollider.h"

void Hitbox::Describe(Description& hitbox) {
    hitbox.Fields<&Hitbox::CollideWith, &Hitbox::Collider, &Hitbox::HitData>();
}

void Hitbox::OnWake() {
    if (!Collider) Collider = Get<RPGCollider>();
}

void Hitbox::SendHit() {
    HitboxJobHandler* handler = HitboxJobHandler::Instance();
    // A waiting hitbox isn't queued twice, but its data is read in the pass: SendHit(5) and then
    // SendHit(8) give one hit of 8.
    if (!handler || std::ranges::count(handler->_hitboxes, this, &Ref<Hitbox>::Get)) return;
    handler->_hitboxes.emplace_back(this);
}

void Hitbox::SendHit(float damage) {
    SetDamage(damage);
    SendHit();
}

// What a hit sets off may send hitboxes again, even those of this pass: they wait for the next one.
void HitboxJobHandler::OnFrame() {
    if (_hitboxes.empty()) return;
    _sent.clear();
    _found.clear();
    for (Hitbox& hitbox : Living(_hitboxes)) {
        if (!hitbox.Object().IsActiveInScene() || !hitbox.Collider) continue;
        const TargetField& field = HittableTargetManager::Field(hitbox.CollideWith);
        const Vector place = hitbox.WorldPosition();
        for (const size_t number : field.Touching(Outline::Of(*hitbox.Collider, place)))
            _found.push_back({_sent.size(), number});
        _sent.push_back({hitbox, hitbox.HitData, place, &field});
    }
    // Cleared before the first delivery, or hitboxes sent by handlers would be lost.
    _hitboxes.clear();
    for (size_t i = _found.size(); i-- > 0;) Deliver(_found[i]);
}

void HitboxJobHandler::Deliver(const Found& found) {
    const auto& [hitbox, hit, from, field] = _sent[found.sent];
    HittableTarget* target = field->Get(found.target);
    if (!target) return;
    // The hit may destroy the target or the hitbox, so both are checked again before the event.
    const Ref<HittableTarget> struck = target;
    target->DamageSourcePosition = from;
    target->ReceiveHit(hit);
    if (hitbox && struck) hitbox->OnHitSuccess.Raise(*target);
}
