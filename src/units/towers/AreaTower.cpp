#include "units/towers/AreaTower.h"
#include "base/Random.h"
#include "combat/Hitbox.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/UnitValues.h"

void AreaBullet::Describe(Description& bullet) {
    LobbedBullet::Describe(bullet);
    bullet.Fields<&AreaBullet::_breakSFX>();
}

void AreaBullet::Shoot(EnemyEntity& enemyEntity, float duration) {
    AssignTarget(enemyEntity);
    jumpDuration = duration;
    Lob(enemyEntity.WorldPosition(), 0.5f);
}

void AreaBullet::ReachEnd() {
    if (TryAbsorbTarget({.damage = Damage})) return ReturnToPool();
    ReachedEnd(TargetPoint);
    Vanish();
    Emit(_breakSFX);
    ReturnToPoolAfter(2);
}

void AreaTower::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Required<&AreaTower::bulletPool, &AreaTower::spawnPoint, &AreaTower::muzzleVfx>();
    unit.Fields<&AreaTower::bulletReachDuration>();
}

void AreaTower::OnReadyFill() {
    if (!FindTarget()) return;
    auto* bullet = Launch<AreaBullet>(*bulletPool, spawnPoint->WorldPosition(), HitsTold::None);
    if (!bullet) return;
    bullet->ReachedEnd = {this, [this](Vector place) { OnBulletReachedEnd(place); }};
    bullet->Shoot(*TargettedEnemy, bulletReachDuration);
    muzzleVfx->Play();
    OnActivate(nullptr);
}

void TickingAreaSettings::Describe(Description& settings) {
    settings.Fields<&TickingAreaSettings::DirectHitDamagePercent, &TickingAreaSettings::isScaleUpSkillAvailable,
                    &TickingAreaSettings::scaleUpChance>();
}
bool TickingAreaSettings::IsScaleUpAvailable() const {
    return isScaleUpSkillAvailable && scaleUpChance > 100 * Random::Value();
}

void TickingArea::Describe(Description& area) {
    BulletBase::Describe(area);
    area.Required<&TickingArea::directHitHitbox, &TickingArea::poisonVfx, &TickingArea::endVfx>();
    area.Fields<&TickingArea::totalDuration, &TickingArea::DamagePerTick, &TickingArea::PerTickTime>();
}

void TickingArea::OnWake() {
    BulletBase::OnWake();
    _timer.Finished.Add<&TickingArea::SendDamage>(this);
}

void TickingArea::StartPoison(const TickingAreaSettings& settings) {
    if (settings.IsScaleUpAvailable()) SetSize(2);
    const float seconds = totalDuration + std::floor(UnitValues::DurationBonus(HeroId) * totalDuration);
    _ticksLeft = static_cast<int>(std::ceil(seconds / PerTickTime));
    _timer.Start(PerTickTime);
    poisonVfx->Play();
    OnAppear();
    ApplyDirectHitDamage(Damage * settings.DirectHitDamagePercent / 100);
}

void TickingArea::ApplyDirectHitDamage(float damage) {
    SendAreaHit(*directHitHitbox, {.damage = damage, .damagerUnit = UnitCommon});
}

// The last tick does no harm: it ends the area.
void TickingArea::SendDamage() {
    if (--_ticksLeft <= 0) return Kill();
    _timer.Start();
    SendAreaHit(*hitbox, DrawRunHit(DamagePerTick * Damage, 0, UnitCommon));
}

void TickingArea::Kill() {
    poisonVfx->Stop();
    endVfx->Play();
    OnFade();
    ReturnToPoolAfter(1);
}
