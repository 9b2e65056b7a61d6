#include "combat/Attacker.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/RPGCollider.h"
#include "toolkit/Chance.h"

void Attacker::Describe(Description& attacker) {
    attacker.Fields<&Attacker::CritChance, &Attacker::HitData, &Attacker::CritDamageMultiply>();
}

void Attacker::Attack() {
    CheckCritical();
    Attacked.Raise(Target);
}

void Attacker::CheckCritical() {
    IsCrit = Chance::IsSuccess(CritChance);
    if (_showsCritical) HitData.damageType = IsCrit ? DamageType::Critical : DamageType::Default;
    HitDataCalculated = HitData;
    if (IsCrit) HitDataCalculated.damage *= CritDamageMultiply;
}

void Attacker::AssignTarget(HittableTarget* target) {
    Target = target;
    AssignedTarget.Raise(target);
}

void Attacker::ConfirmAttackDelivery(HittableTarget& target) {
    OnAttackSuccess.Raise(target);
    IsCrit = false;
    HitData.damageType = DamageType::Default;
}

MeleeHitter::MeleeHitter() { _showsCritical = false; }

void MeleeHitter::Describe(Description& hitter) {
    Attacker::Describe(hitter);
    hitter.Fields<&MeleeHitter::IsDirectional, &MeleeHitter::hitboxes>();
}

void MeleeHitter::OnWake() {
    for (Hitbox& hitbox : Living(hitboxes)) hitbox.OnHitSuccess.Add<&MeleeHitter::ConfirmAttackDelivery>(this);
}

void MeleeHitter::Attack() {
    Attacker::Attack();
    for (Hitbox& hitbox : Living(hitboxes)) {
        if (IsDirectional && Target) {
            const Vector direction = (Target->WorldPosition() - WorldPosition()).Normalized();
            hitbox.Object().SetWorldPosition(WorldPosition() + direction * hitbox.Collider->GetCollisionRadius());
        }
        hitbox.HitData = HitDataCalculated;
        hitbox.SendHit();
    }
}
