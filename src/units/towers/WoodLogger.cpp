#include "units/towers/WoodLogger.h"
#include "base/Random.h"
#include "combat/HittableTarget.h"
#include "combat/RPGCollider.h"
#include "combat/RPGTrigger.h"
#include "combat/enemies/EnemyManager.h"
#include "skills/UnitValues.h"
#include "toolkit/EzPool.h"
#include "toolkit/motion/KTweens.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void UnitEntityWoodLogger::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Fields<&UnitEntityWoodLogger::ScaleChance, &UnitEntityWoodLogger::MinMaxScaleMultiplier,
                &UnitEntityWoodLogger::bulletPool, &UnitEntityWoodLogger::spawnPoint,
                &UnitEntityWoodLogger::muzzleVfx>();
}

void UnitEntityWoodLogger::OnReadyFill() {
    auto* log = Launch<WoodLogBullet>(*bulletPool, spawnPoint->WorldPosition());
    if (!log) return;
    const bool isEnlarged = ScaleChance > 0 && Random::Value() <= ScaleChance;
    log->Shoot((1 + UnitValues::RangeBonus(UnitData()->ConfigId)) *
               (isEnlarged ? MinMaxScaleMultiplier.y : MinMaxScaleMultiplier.x));
    if (muzzleVfx) muzzleVfx->Play();
    OnActivate(log);
}

void WoodLogBullet::Describe(Description& log) {
    BulletBase::Describe(log);
    log.Fields<&WoodLogBullet::visualRoot, &WoodLogBullet::glow, &WoodLogBullet::trailEffect>();
}

void WoodLogBullet::Shoot(float size) {
    SetSize(size);
    trigger->Collider->SetCollisionBounds({2 * size, size, size});
    KTweenScale(*visualRoot, 2, {.duration = 0.5f, .loopMode = KTweenLoopMode::PingPong});

    const Vector start = WorldPosition(), stopLine = EnemyManager::Instance()->TargetPosition->WorldPosition();
    Sequence(Object())
        .Append(Tween::Move(Object(), {start.x, stopLine.y + 2, stopLine.z}, 1).Along(Linear))
        .Append(Tween::Move(Object(), start + Vector{0, 20}, 3.5f).Along(Linear))
        .Play()
        .Then(this, [this] { Kill(); });
    if (trailEffect) trailEffect->Restart();
}
void WoodLogBullet::OnRPGTriggerEnter(HittableTarget& target) { HitInPassing(target, 0); }
void WoodLogBullet::Kill() {
    KTweenKill(*visualRoot);
    Tweens::KillAll(Object());
    if (trailEffect) trailEffect->Stop();
    ReturnToPool();
}
void WoodLogBullet::SetTrailColor() {
    BulletBase::SetTrailColor();
    if (glow) glow->colour = sourceUnit->GetCurrentTierColor();
}
