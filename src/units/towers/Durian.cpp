#include "units/towers/Durian.h"
#include "base/Random.h"
#include "combat/Boundary.h"
#include "skills/UnitValues.h"
#include "units/BulletStatusEffect.h"
#include "units/data/UnitData.h"

constexpr float WholeDurianSize = 1.2f;
constexpr float LowestDurianDive = 3;  // below this height it never heads down

void Durian::Describe(Description& durian) {
    BulletBase::Describe(durian);
    durian.Required<&Durian::visualHolder, &Durian::particle>();
    durian.Fields<&Durian::speed, &Durian::maxHitCount, &Durian::_bounceSFX, &Durian::_splatSFX>();
}

void Durian::OnWake() {
    BulletBase::OnWake();
    EndWithEachWave();
}

void Durian::Shoot(Vector targetPosition) {
    hitCount = 0;
    lastVelocity = {};
    Fly((targetPosition - WorldPosition()).Normalized() * speed);
}

void Durian::ShootSmaller(Vector velocity, const Durian& whole) {
    isSmaller = true;
    hitCount = 1;
    maxHitCount = whole.maxHitCount / 2;
    lastVelocity = velocity;
    Fly(velocity);
}

void Durian::Fly(Vector velocity) {
    _velocity = velocity;
    visualHolder->SetActive(true);
    ShowTrail();
}

void Durian::StartBurning(float damage) {
    if (IsBurning()) return;
    BulletStatusEffect->StartBurning();
    Damage = damage;
}

void Durian::OnFixedStep() {
    if (!visualHolder->IsActive()) return;
    Object().SetWorldPosition(WorldPosition() + _velocity * Time::Step());
    const auto inward = Boundary::Met(WorldPosition(), _velocity);
    if (!inward) return;
    _velocity = lastVelocity = GetVelocity(*inward);
    if (++hitCount > maxHitCount) MoveComplete();
    else Emit(_bounceSFX);
}

// A little chance keeps it from flying the same way again.
Vector Durian::GetVelocity(Vector inward) const {
    Vector velocity = (_velocity - inward * (2 * Dot(_velocity, inward))).Normalized() * speed;
    if (std::abs(velocity.x - lastVelocity.x) < 0.1f) velocity.x += Random::Between(0.2f, 0.8f);
    if (std::abs(velocity.y - lastVelocity.y) < 0.1f) velocity.y += Random::Between(0.2f, 0.8f);
    if (WorldPosition().y < LowestDurianDive) velocity.y = std::abs(velocity.y);
    return velocity;
}

void Durian::MoveComplete() {
    if (!isSmaller) OnDurianMoveCompleteEvent.Raise(*this);
    visualHolder->SetActive(false);
    BulletStatusEffect->StopBurn();
    particle->Play();
    Emit(_splatSFX);
    ReturnToPoolAfter(1.5f);
}

void UnitEntityDurian::Describe(Description& unit) {
    using Tower = UnitEntityDurian;
    UnitBase::Describe(unit);
    unit.Required<&Tower::_DurianPool, &Tower::_smallerDurianPool, &Tower::_spawnPoint>();
    unit.Fields<&Tower::targetArea, &Tower::targetPosY>();
}

void UnitEntityDurian::OnReadyFill() {
    OnActivate(nullptr);
    const float scale = UnitValues::RangeBonus(UnitData()->ConfigId) + WholeDurianSize;
    Durian* durian = GetDurianPoolObject(_spawnPoint->WorldPosition(), scale, false);
    if (!durian) return;
    durian->OnDurianMoveCompleteEvent.Add<&UnitEntityDurian::OnDurianMoveComplete>(this);
    durian->Shoot(GetTargetPoint());
    OnDurianMoveStartEvent.Raise(*durian);
}

Durian* UnitEntityDurian::GetDurianPoolObject(Vector spawnPosition, float scale, bool isSmaller) {
    auto* durian = Launch<Durian>(isSmaller ? *_smallerDurianPool : *_DurianPool, {spawnPosition.x, spawnPosition.y});
    if (!durian) return nullptr;
    durian->SetSize(scale);
    durian->isSmaller = durian->ExplosionActive = false;
    return durian;
}

Vector UnitEntityDurian::GetTargetPoint() const {
    const float y = targetPosY + Random::Between(targetArea.y / 2, targetArea.y);
    const float x = Random::Between(targetArea.x / 2, targetArea.x);
    return {Random::Value() < 0.5f ? x : -x, y};
}
