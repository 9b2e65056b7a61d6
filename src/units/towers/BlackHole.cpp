#include "units/towers/BlackHole.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/Movable.h"
#include "combat/RPGBullet.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/UnitValues.h"
#include "toolkit/motion/KTweens.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void UnitEntityBlackHole::Describe(Description& unit) {
    ShooterUnit::Describe(unit);
    unit.Required<&UnitEntityBlackHole::_portalPool>();
}

void UnitEntityBlackHole::OnEnemyHit(RPGBullet& bullet, EnemyEntity&) {
    auto* portal = _portalPool->GetPoolObject<BlackHolePortal>();
    if (!portal) return;
    portal->Object().SetWorldPosition(bullet.WorldPosition());
    portal->Object().scale = Vector{1, 1, 1} * (1 + UnitValues::RangeBonus(UnitData()->ConfigId));
    portal->Object().SetActive(true);
    portal->SuckInEnemies(*this, {.damage = Damage(), .damagerUnit = UnitCommon});
}

HitData UnitEntityBlackHole::ChargeFor(const EnemyEntity& enemy, HitData hit) const {
    if (AllowRepeatingCritical && ContainsInEnemyList(enemy)) hit.damageType = DamageType::Critical;
    if (AllowStatusExtraDamage && enemy.HasStatus(StatusEffects)) hit.damage *= StatusEffectDamageMultiplier;
    return hit;
}

bool UnitEntityBlackHole::ContainsInEnemyList(const EnemyEntity& enemy) const {
    return std::ranges::count(AllEnemiesThatWentIntoBlackHole, &enemy, &Ref<EnemyEntity>::Get);
}
void UnitEntityBlackHole::AddEnemy(EnemyEntity& enemy) {
    if (ContainsInEnemyList(enemy)) return;
    AllEnemiesThatWentIntoBlackHole.emplace_back(enemy);
    enemy.OnLifeEndEvent.Add<&UnitEntityBlackHole::RemoveEnemy>(this);
}
void UnitEntityBlackHole::RemoveEnemy(EnemyEntity& enemy) { std::erase(AllEnemiesThatWentIntoBlackHole, &enemy); }

void BlackHolePortal::Describe(Description& portal) {
    portal.Required<&BlackHolePortal::_portalVFX, &BlackHolePortal::_hitBox>();
    portal.Fields<&BlackHolePortal::_openSFX, &BlackHolePortal::_exitHeight, &BlackHolePortal::_exitHalfWidth>();
}

void BlackHolePortal::OnWake() { _hitBox->OnHitSuccess.Add<&BlackHolePortal::OnHitboxHitSuccess>(this); }

void BlackHolePortal::SuckInEnemies(class UnitEntityBlackHole& tower, const HitData& hit) {
    UnitEntityBlackHole = tower;
    _hit = hit;
    _enemyEntities.clear();
    _hitBox->SendHit(0);
    Emit(_openSFX);
    Open().Then(this, [this] { Pull(); });
}

Tween BlackHolePortal::Open() {
    _portalVFX->scale = {};
    return Tween::Scale(*_portalVFX, 1, 0.2f);
}
Tween BlackHolePortal::Close(float delay) { return Tween::Scale(*_portalVFX, 0, 0.15f).After(delay).Along(InBack); }

static bool IsOutOfReach(const EnemyEntity& enemy) { return enemy.IsDead || enemy.Movable->IsPaused(); }

void BlackHolePortal::OnHitboxHitSuccess(HittableTarget& target) {
    EnemyEntity* enemy = target.EnemyEntity;
    if (!enemy || enemy->IsBoss() || IsOutOfReach(*enemy)) return;
    if (enemy->HasStatus(StatusEffects::Frozen | StatusEffects::Glued)) return;
    if (std::ranges::count(_enemyEntities, enemy, &Ref<EnemyEntity>::Get)) return;
    _enemyEntities.emplace_back(enemy);
    enemy->MovementSpeedMultiply(1, 0);
}

void BlackHolePortal::Pull() {
    // Another portal may have been quicker.
    std::erase_if(_enemyEntities, [](const EnemyEntity* enemy) { return !enemy || IsOutOfReach(*enemy); });
    for (EnemyEntity& enemy : Living(_enemyEntities)) {
        enemy.TakeHit(UnitEntityBlackHole ? UnitEntityBlackHole->ChargeFor(enemy, _hit) : _hit);
        if (!enemy.IsDead) Swallow(enemy);
    }
    Close(0.45f).Then(this, [this] { Throw(); });
}

void BlackHolePortal::Swallow(EnemyEntity& enemy) {
    SceneObject& figure = enemy.Object();
    enemy.Movable->SetPaused(true);
    enemy.HasReachedEnd = false;
    KTweenKill(figure);
    Tween::Move(figure, WorldPosition(), 0.4f);
    Tween::TurnBy(figure, 360.f * static_cast<float>(EZMath::RandomSign()), 0.3f);
    Tween::Scale(figure, 0, 0.4f).Then(&figure, [&figure] { figure.SetActive(false); });
}

void BlackHolePortal::Throw() {
    Object().SetWorldPosition({Random::Between(-_exitHalfWidth, _exitHalfWidth), _exitHeight});
    Open();
    Close(0.5f).Then(this, [this] { Get<EzPoolObject>()->ReturnToPool(); });
    for (EnemyEntity& enemy : Living(_enemyEntities))
        if (!enemy.IsDead) Drop(enemy);
}

void BlackHolePortal::Drop(EnemyEntity& enemy) {
    SceneObject& figure = enemy.Object();
    figure.SetWorldPosition(VectorUtils::Scattered(WorldPosition(), {0.5f, 0.5f}));
    figure.rotation = {};
    figure.SetActive(true);
    Tween::Scale(figure, 1, 0.4f);
    enemy.Movable->SetPaused(false);
    enemy.Status.ResetMovementSpeedMultiplier();
    enemy.HasReachedEnd = false;
    enemy.DashDown(-1, 0.25f);
    if (UnitEntityBlackHole) UnitEntityBlackHole->AddEnemy(enemy);
}
