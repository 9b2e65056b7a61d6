#include "units/towers/Boomerang.h"
#include "combat/HittableTarget.h"
#include "combat/RPGCollider.h"
#include "combat/RPGTrigger.h"
#include "skills/UnitValues.h"
#include "toolkit/Chance.h"
#include "toolkit/EzPool.h"
#include "units/data/UnitData.h"

void UnitEntityBoomerang::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Fields<&UnitEntityBoomerang::boomerangSpeed, &UnitEntityBoomerang::boomerangPool,
                &UnitEntityBoomerang::spawnPoint>();
}

void UnitEntityBoomerang::OnReadyFill() {
    auto* boomerang = Launch<PathBullet>(*boomerangPool, spawnPoint->WorldPosition());
    if (!boomerang) return;
    const float range = UnitValues::RangeBonus(UnitData()->ConfigId);
    boomerang->SetSize(1 + range);
    boomerang->trigger->Collider->SetCollisionRadiusValue(range + 1.2f);
    boomerang->Shoot(DrawLoop(), boomerangSpeed);
    OnActivate(boomerang);
}

// Up one side of the field, across its far end, and down the other side.
std::vector<Vector> UnitEntityBoomerang::DrawLoop() const {
    const auto draw = [](float left, float right, float low, float high) {
        const float x = Random::Between(left, right);
        return Vector{x, Random::Between(low, high)};
    };
    std::vector<Vector> loop{draw(2, 4, 3, 6), draw(-2.2f, 2.2f, 7.5f, 9), draw(2, 4, 3, 6),
                             spawnPoint->WorldPosition()};
    const bool isTurned = Chance::IsSuccess(50);
    loop[isTurned ? 0 : 2].x *= -1;
    return loop;
}

void PathBullet::Describe(Description& bullet) {
    BulletBase::Describe(bullet);
    bullet.Fields<&PathBullet::_trailEffect>();
}
void PathBullet::Shoot(std::vector<Vector> path, float speed) {
    Tween::PathAtSpeed(Object(), std::move(path), speed).Along(Linear).Then(this, [this] { Kill(); });
    if (_trailEffect) _trailEffect->Restart();
    ShowTrail();
}
void PathBullet::OnRPGTriggerEnter(HittableTarget& target) { HitInPassing(target, 1); }
void PathBullet::Kill() {
    Tweens::KillAll(Object());
    if (_trailEffect) _trailEffect->Stop();
    HideTrail();
    ReturnToPool();
}
