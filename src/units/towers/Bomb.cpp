#include "units/towers/Bomb.h"
#include "combat/Hitbox.h"
#include "combat/RPGCollider.h"
#include "combat/enemies/EnemyEntity.h"
#include "scene/Time.h"
#include "skills/SkillChoiceManager.h"
#include "toolkit/EzPool.h"
#include "units/UnitCommon.h"

void UnitEntityBomb::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Fields<&UnitEntityBomb::_bulletPool, &UnitEntityBomb::_spawnPoint, &UnitEntityBomb::_muzzleVfx>();
}
void UnitEntityBomb::OnReadyFill() {
    Bomb* bomb = FindTarget() ? _bulletPool->GetPoolObject<Bomb>() : nullptr;
    if (!bomb) return;
    Launch(*bomb, *_spawnPoint, HitsTold::First);
    bomb->AssignTarget(*TargettedEnemy);
    bomb->Shoot(TargettedEnemy->WorldPosition());
    if (_muzzleVfx) _muzzleVfx->Play();
    OnActivate(bomb);
}

void Bomb::Describe(Description& bomb) {
    BulletBase::Describe(bomb);
    bomb.Fields<&Bomb::jumpDuration, &Bomb::_bombVisual, &Bomb::_trailEffect, &Bomb::_hitEffect, &Bomb::_bombScaleCurve,
                &Bomb::glow, &Bomb::_explosionSFX, &Bomb::_collider>();
}

void Bomb::Shoot(Vector targetPoint) {
    jumpTween.Kill();
    const float size = 1 + SkillChoiceManager::RangeBonus(UnitEntityBomb::HeroId);
    const Vector baseScale{size, size, size};
    Object().scale = baseScale;
    _bombVisual->SetActive(true);
    if (_trailEffect) _trailEffect->Restart();
    jumpTween = Tween::Jump(Object(), targetPoint, 2, 1, jumpDuration).Along(Linear);
    jumpTween.OnStep(this, [=, this](float progress) { Fly(baseScale, progress); }).Then(this, [this] { Explode(); });
}
void Bomb::Fly(Vector baseScale, float progress) {
    _bombVisual->rotation = _bombVisual->rotation * Rotation::AboutZ(-200 * Time::Step());
    Object().scale = baseScale * _bombScaleCurve.At(progress);
}

void Bomb::Explode() {
    HitData hit = DrawHit(0);
    if (TryAbsorbTarget(hit)) return ReturnToPool();
    _bombVisual->SetActive(false);
    if (_hitEffect) _hitEffect->Play();
    hit.knockBack = 1;
    hit.IgnoreAbsorb = true;  // its target has had its chance
    hitbox->SetHitData(hit);
    hitbox->SendHit();
    Emit(_explosionSFX);
    AfterReal(2, [this] { ReturnToPool(); });
}

void Bomb::ReturnToPool() {
    BulletBase::ReturnToPool();
    _collider->Reset();
}
void Bomb::SetTrailColor() {
    BulletBase::SetTrailColor();
    if (glow) glow->colour = sourceUnit->GetCurrentTierColor();
}
