/*
 * Renews the shield whenever its owner is initialized, shows cracks as its own target loses
 * health, and hides it when that target dies. The owner's events drive renewal and removal, the
 * shield's own target drives the rest.
 */
#include "combat/enemies/EnemyShieldEntity.h"
#include "combat/Damagable.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"
#include "render/Sprite.h"
#include "toolkit/Signal.h"

void EnemyShieldEntity::Describe(Description& shield) {
    using Shield = EnemyShieldEntity;
    shield.Required<&Shield::_visualHolder, &Shield::_cracks, &Shield::_crackSprites, &Shield::_hitParticle,
                    &Shield::_destroyParticle>();
    shield.Fields<&Shield::_shieldHealthMultiplier, &Shield::OnRenewEvent, &Shield::_hitSfx, &Shield::_destroySfx>();
}

void EnemyShieldEntity::OnWake() {
    hittableTarget = Get<HittableTarget>();
    hittableTarget->OnGotHit.Add<&EnemyShieldEntity::OnTakeDamage>(this);
    hittableTarget->OnDied.Add<&EnemyShieldEntity::OnDeath>(this);
    _owner = Object().GetInParents<EnemyEntity>();
    _owner->OnInitializeEvent.Add<&EnemyShieldEntity::OnInitialize>(this);
    _owner->OnDeathEvent.Add<&EnemyShieldEntity::OnOwnerDeath>(this);
}

void EnemyShieldEntity::OnInitialize() {
    // A delayed switch-off left from the last life would otherwise hide the renewed shield.
    _removal.Kill();
    Object().SetActive(false);  // a broken one is found again only after a rest
    if (!_owner->IsInGame()) return;
    Damagable& health = *Get<Damagable>();
    health.Health = _owner->HittableTarget->MaxHealth() * _shieldHealthMultiplier;
    // Raised before the health is passed on, so that what listeners change in the Damagable
    // reaches the target.
    OnRenewEvent.Raise();
    hittableTarget->SetMaxHealth(health.Health);
    hittableTarget->SetHealthRemaining(health.Health);
    _cracks->sprite = _crackSprites.front();
    _visualHolder->SetActive(true);
    Object().SetActive(true);
}

void EnemyShieldEntity::OnTakeDamage() {
    const float lost = 1 - hittableTarget->GetHealthPercentage();
    // With 4 sprites, 60% lost shows index 2. A full loss gives 4, hence the limit.
    const auto crack = static_cast<size_t>(lost * static_cast<float>(_crackSprites.size()));
    _cracks->sprite = _crackSprites[std::min(crack, _crackSprites.size() - 1)];
    _hitParticle->Play();
    Emit(_hitSfx);
    // Finishes the last punch first, so that quick hits don't start from a shifted place.
    Tweens::CompleteAll(*_visualHolder);
    Tween::PunchPosition(*_visualHolder, {0.1f, 0.1f, 0.1f}, 0.2f, 20);
}

void EnemyShieldEntity::OnDeath() {
    _visualHolder->SetActive(false);
    _destroyParticle->Play();
    Emit(_destroySfx);
    // The object stays on for a second after the visuals go, which leaves the particles time to
    // play.
    _removal = AfterReal(1, [this] { Object().SetActive(false); });
}
