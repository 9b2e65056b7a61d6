/*
 * Keeps a target's health and decides what a hit does to it. ReceiveHit lets Take refuse, absorb,
 * dodge or apply the hit, tells the listeners the outcome, and calls Die when the health is used
 * up. Die leaves the target unregistered with full health, and Revive registers it again.
 */
#include "combat/HittableTarget.h"
#include "base/Random.h"
#include "battle/campaign/APSManager.h"
#include "combat/HittableTargetManager.h"
#include "combat/RPGCollider.h"
#include "combat/enemies/EnemyBulletAbsorber.h"
#include "combat/enemies/EnemyEntity.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void HitData::Describe(Description& hit) {
    hit.Fields<&HitData::damageType, &HitData::damage, &HitData::knockBack, &HitData::IgnoreAbsorb>();
}

void HittableTarget::Describe(Description& target) {
    ProcessedModule::Describe(target);
    target.Fields<&HittableTarget::EnemyEntity, &HittableTarget::Collider, &HittableTarget::Type,
                  &HittableTarget::IsInvulnurable, &HittableTarget::maxHealth, &HittableTarget::HitDodgeChance,
                  &HittableTarget::DamageReduction, &HittableTarget::HasResistance,
                  &HittableTarget::ResistanceUnitKeyList, &HittableTarget::HasWeakness,
                  &HittableTarget::WeaknessUnitKeyList>();
}

void HittableTarget::OnWake() {
    if (EnemyEntity) _absorber = EnemyEntity->Get<EnemyBulletAbsorber>();
    _resistances.insert(ResistanceUnitKeyList.begin(), ResistanceUnitKeyList.end());
    _weaknesses.insert(WeaknessUnitKeyList.begin(), WeaknessUnitKeyList.end());
    SetHealthRemaining(maxHealth);
}

void HittableTarget::AddMatchUp(const std::vector<int>& resisted, const std::vector<int>& weaknesses) {
    _resistances.insert(resisted.begin(), resisted.end());
    _weaknesses.insert(weaknesses.begin(), weaknesses.end());
    HasResistance |= !resisted.empty();
    HasWeakness |= !weaknesses.empty();
}

void HittableTarget::OnDisable() {
    // Raised first, so that handlers still find the target registered.
    OnDisabled.Raise(*this);
    Unregister();
}

void HittableTarget::Register() { HittableTargetManager::RegisterHittableTarget(*this); }
void HittableTarget::Unregister() {
    if (IsRegistered()) HittableTargetManager::UnregisterHittableTarget(*this);
}

// The health remaining isn't touched: lowering the maximum from 100 to 60 leaves 100 until
// SetHealthRemaining is next called.
void HittableTarget::SetMaxHealth(float health) { maxHealth = health > 0 ? health : 0; }
void HittableTarget::SetHealthRemaining(float health) {
    const float atMost = health <= maxHealth ? health : maxHealth;
    _healthRemaining = atMost > 0 ? atMost : 0;
}

HitOutcome HittableTarget::ReceiveHit(HitData hit) {
    // Take changes this method's own copy, so OnHitEvent reports the damage after resistance,
    // weakness and reduction.
    const HitOutcome outcome = Take(hit);
    OnHitEvent.Raise(hit, outcome);
    if (outcome == HitOutcome::Killed) Die();
    return outcome;
}

HitOutcome HittableTarget::Take(HitData& hit) {
    if (IsInvulnurable) {
        OnGotHitAsInvulnurable.Raise();
        return HitOutcome::Refused;
    }
    // Also turns away a hit that a handler of OnGotHit sends after the fatal one, before Die has
    // refilled the health.
    if (_healthRemaining <= 0) return HitOutcome::Refused;
    if (!hit.IgnoreAbsorb && _absorber && _absorber->TryAbsorbHit(hit)) return HitOutcome::Absorbed;
    // The roll is at most 100, so a chance of 100 dodges every hit that gets this far.
    if (HitDodgeChance > 0 && Random::Between(1, 100) <= HitDodgeChance) {
        OnDodgedHit.Raise();
        return HitOutcome::Dodged;
    }

    const UnitCommon* tower = hit.damagerUnit;
    const auto names = [tower](const std::unordered_set<int>& units) {
        // Hits without a tower match neither list and keep their damage.
        return tower && tower->UnitData && units.contains(tower->UnitData->ConfigId);
    };
    if (HasResistance && names(_resistances)) {
        hit.damage *= ResistantShare;
        OnResistantHit.Raise();
    }
    if (HasWeakness && names(_weaknesses)) {
        hit.damage *= WeaknessFactor;
        OnWeaknessHit.Raise();
    }
    // A percentage of what is left by now: 50 damage with a reduction of 20 becomes 40, and an
    // enemy's factor of 1.5 then makes it 60.
    hit.damage -= hit.damage * static_cast<float>(DamageReduction) / 100;
    if (EnemyEntity) hit.damage *= EnemyEntity->DamageFactor();
    // The extra multiplier goes into the health only; hit.damage, as the handlers see it, leaves
    // it out.
    SetHealthRemaining(_healthRemaining - APSManager::GetExtraDamageMultiplier() * hit.damage);
    OnGotHit.Raise(hit);
    return _healthRemaining > 0 ? HitOutcome::Hurt : HitOutcome::Killed;  // a handler may have saved it
}

void HittableTarget::Die() {
    // Revive doesn't bring these two back; whoever uses the target again has to set them.
    HitDodgeChance = DamageReduction = 0;
    SetHealthRemaining(maxHealth);
    Unregister();
    // Comes last, so that a handler can call Revive without its registration being undone here.
    OnDied.Raise(*this);
}

void HittableTarget::Revive() {
    SetHealthRemaining(maxHealth);
    Register();
}
