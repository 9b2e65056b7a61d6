#include "combat/enemies/EnemyEntity.h"
#include "animation/Animator.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "combat/Damagable.h"
#include "combat/ExplodeAreaEntity.h"
#include "combat/HittableTarget.h"
#include "combat/Movable.h"
#include "combat/StatusPoolManager.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "combat/enemies/EnemyManager.h"
#include "combat/feedback/ProgressionBar2D.h"
#include "roster/ArtifactManager.h"
#include "roster/PlayerUnitUsageManager.h"
#include "skills/RunValues.h"
#include "toolkit/EzPool.h"
#include "toolkit/Signal.h"
#include "toolkit/motion/KTweens.h"
#include "ui/Graphic.h"

constexpr int RunnerConfigId = 10102;  // has a walk of its own
constexpr float PushbackDuration = 0.2f;
constexpr float FieldTop = 12;  // whoever is pushed back beyond it dashes down again

void EnemyEntity::Describe(Description& enemy) {
    enemy.Fields<&EnemyEntity::UniqueKey, &EnemyEntity::EnemyCategory, &EnemyEntity::EnemySpawnType,
                 &EnemyEntity::Speed, &EnemyEntity::EnemyConfigID, &EnemyEntity::Damagable, &EnemyEntity::Scaling,
                 &EnemyEntity::Status, &EnemyEntity::_healthValue, &EnemyEntity::VisualHolder, &EnemyEntity::_healthbar,
                 &EnemyEntity::_pushbackAmount, &EnemyEntity::_animator, &EnemyEntity::_deathVfx,
                 &EnemyEntity::_hitAudioSignal, &EnemyEntity::_knockbackCooldown, &EnemyEntity::BodySprite,
                 &EnemyEntity::MarkVisual, &EnemyEntity::hitSfxMinInterval, &EnemyEntity::OnInitializeEvent>();
}

void EnemyEntity::OnWake() {
    ezPoolObject = Get<EzPoolObject>();
    HittableTarget = Get<class HittableTarget>();
    Movable = Get<class Movable>();
    AttackSystem = Get<EnemyAttackSystemBase>();
    HittableTarget->OnGotHit.Add<&EnemyEntity::OnTakeDamage>(this);
    HittableTarget->OnDied.Add<&EnemyEntity::OnDeath>(this);
    HittableTarget->ReachedEnd.Add<&EnemyEntity::ReachEnd>(this);
    const UnitMatchUp matchUp = PlayerUnitUsageManager::GetCurrentMatchUp();
    HittableTarget->AddMatchUp(matchUp.resisted, matchUp.weaknesses);

    pushbackTimer.Finished.Add<&EnemyEntity::StopPushBack>(this);
    returnToPoolTimer.Finished.Add<&EnemyEntity::ReturnToPool>(this);
    returnToPoolTimer.WaitTime = 3;
}

// A new life

void EnemyEntity::Initialize(float yPos, bool isInGame) {
    _dash.Kill();
    isDashingDown = _hasLeftRoad = false;
    _isInGame = isInGame;
    spawnYPos = WorldPosition().y;
    _nextAllowedKnockbackTime = 0;
    if (isInGame) {
        InitializeForBattle();
    } else {
        AttackSystem->Initialize();
        BeginLife(1e10f);
    }

    _healthbar->SetValue(1);
    _healthbar->SetActive(false);
    MarkVisual->SetActive(false);
    targetPosition = yPos + AttackSystem->AttackDistance;
    SetAnimatorSpeed(1);
    AnimSetDeadState(false);
    AnimPlayWalk();
    if (_animator) _animator->SetFloat("offset", Random::Value());
    OnInitializeEvent.Raise(*this);
}

void EnemyEntity::InitializeForBattle() {
    const EnemyStrength strength = Scaling.InThisWave(*this);
    AttackSystem->Initialize(strength.attack);
    BeginLife(strength.health);
    _exp = strength.exp;
    UsingSpeed = strength.speed;
    if (EnemyCategory == ::EnemyCategory::Enemy) VisualHolder->scale = {Random::Value() > 0.5f ? -1.0f : 1.0f, 1, 1};
}

void EnemyEntity::BeginLife(float maxHealth) {
    EndLife();
    if (const auto colour = Scaling.LoopColor()) BodySprite->colour = *colour;
    Movable->SetPaused(false);
    SetKinematic(false);
    SetFullHealth(maxHealth);
    UpdateHealthValue();

    HasReachedEnd = IsDead = IsHidden = IsExplodeOnDeathAvailable = false;
    _lastHit = {};
    Status.BeginLife();
}

void EnemyEntity::SetFullHealth(float health) {
    HittableTarget->SetMaxHealth(health);
    HittableTarget->SetHealthRemaining(health);
    Damagable->Health = health;
}

void EnemyEntity::PopUp() {
    const Vector size = std::exchange(VisualHolder->scale, {0, 0, 1});
    _swelling = Tween::Scale(*VisualHolder, size, 0.35f).Along(OutBack.By(5));
}

void EnemyEntity::EndLife() {
    OnLifeEndEvent.Raise(*this);
    OnLifeEndEvent.RemoveAll();
}

void EnemyEntity::UpdateHealthValue() {
    if (_healthValue && GameManager::Instance()) _healthValue->Object().SetActive(false);
}

// Walking

void EnemyEntity::Move() {
    if (IsDead || _hasLeftRoad || (HasReachedEnd && IsAtStopLine())) return;
    AnimPlayWalk();
    if (HasOwnGait) return;
    const Vector place = WorldPosition();
    Movable->SetDestination({place.x, targetPosition - 1, place.z});  // its way ends at the line before
    SetWalkingSpeed();
}

void EnemyEntity::LeaveRoad() {
    _hasLeftRoad = true;
    _dash.Kill();
    KTweenKill(Object());
    Movable->MovementMode = Movable::Mode::Static;
    Movable->StopMoving();
}

void EnemyEntity::SetWalkingSpeed() {
    Movable->Speed = RunValues::Current().EnemyMoveSpeedMultiplier * Status.SpeedMultiplier() * UsingSpeed;
}

void EnemyEntity::ReachEnd() {
    const bool isOnTheWay = !HasReachedEnd || Movable->MovementMode == Movable::Mode::Destination;
    const bool isFree = CanMove() && !Movable->IsKinematic && !Movable->IsPaused() && !_hasLeftRoad;
    if (isOnTheWay && isFree && IsAtStopLine()) ReadyToAttack();
}

void EnemyEntity::ReadyToAttack() {
    if (IsDead) return;
    AnimPlayIdle();
    Movable->MovementMode = Movable::Mode::Static;
    if (HasReachedEnd) return;
    HasReachedEnd = true;
    if (_isInGame) OnReadyToAttackEvent.Raise();
}

void EnemyEntity::DashDown(float speed, float duration) {
    if (HasOwnGait) return Move();
    isDashingDown = true;
    SetKinematic(true);
    Movable->SetDirection({0, -1, 0}, duration);
    if (speed >= 0) Movable->Speed = speed;
    _dash.Kill();
    _dash = After(duration, [this] {
        isDashingDown = false;
        GoOn();
    });
}

void EnemyEntity::PushBack(float amount) { PushBack(amount, static_cast<float>(Time::Game())); }

void EnemyEntity::PushBack(float amount, float currentTime) {
    if (amount <= 0 || currentTime < _nextAllowedKnockbackTime || !CanMove() || isDashingDown || _hasLeftRoad) return;
    HasReachedEnd = false;
    _nextAllowedKnockbackTime = currentTime + _knockbackCooldown;
    KTweenKill(Object());
    KTweenMove(Object(), WorldPosition() + Vector{0, amount, 0}, {.duration = PushbackDuration});
    SetKinematic(true);
    pushbackTimer.Start(PushbackDuration);
}

void EnemyEntity::StopPushBack() {
    if (!IsHeld()) SetKinematic(false);
    if (!CanMove() || _hasLeftRoad) return;
    if (WorldPosition().y >= FieldTop) DashDown(15, 0.25f);
    else Move();
}

void EnemyEntity::SetKinematic(bool isKinematic) { Movable->IsKinematic = isKinematic; }
float EnemyEntity::GetCurrentMovePercentage() const {
    const float way = targetPosition - spawnYPos;
    return way == 0 ? 1 : (WorldPosition().y - spawnYPos) / way;
}

void EnemyEntity::Halt() {
    Movable->Speed = 0;
    SetKinematic(true);
    SetAnimatorSpeed(0);
}

void EnemyEntity::GoOn() {
    if (IsHeld()) return;
    SetAnimatorSpeed(Status.SpeedMultiplier());
    if (IsHidden) return;
    SetKinematic(false);
    Move();
}

void EnemyEntity::KeepPace() {
    if (IsDead) return;
    SetAnimatorSpeed(Status.SpeedMultiplier());
    if (Movable->MovementMode == Movable::Mode::Destination) SetWalkingSpeed();
}

// Hits and death

float EnemyEntity::DamageFactor() const {
    if (EnemyCategory != ::EnemyCategory::Boss) return 1;
    const int byArtifact = ArtifactManager::Instance().GetArtifactValue(Artifacts::BossDamage);  // percent
    return RunValues::Current().BossDamageMultiplier + static_cast<float>(byArtifact) / 100;
}

// The target of a dead one is back at full health, ready for its next life.
HitOutcome EnemyEntity::TakeHit(const HitData& hit) {
    return IsDead ? HitOutcome::Refused : HittableTarget->ReceiveHit(hit);
}

void EnemyEntity::OnTakeDamage(const HitData& hitData) {
    if (GameManager::Instance() && (IsDead || hitData.damage <= 0 || !GameManager::IsInState(GameState::Gameplay)))
        return;
    _lastHit = hitData;
    ShowHit();
    if (_pushbackAmount > 0 && hitData.knockBack > 0) PushBack(_pushbackAmount * hitData.knockBack);
    TryPlayHitSfx();

    OnTakeDamageEvent.Raise(hitData.damage, *this, hitData.damageType == DamageType::Critical);
    EnemyManager::GotHit.Raise(*this);
}

void EnemyEntity::ShowHit() {
    _deathVfx->Play();
    _healthbar->SetActive(true);
    _healthbar->SetValue(HittableTarget->GetHealthPercentage());
    UpdateHealthValue();
    _swelling.Complete();
    _swelling = Tween::PunchScale(*VisualHolder, VisualHolder->scale * -0.2f, 0.2f, 20);
    Status.Flash();
}

void EnemyEntity::TryPlayHitSfx() {
    if (!_hitAudioSignal || !Time::HasCome(_lastHitSfxTime + hitSfxMinInterval, Time::Real())) return;
    _lastHitSfxTime = Time::Real();
    _hitAudioSignal->Emit();
}

void EnemyEntity::OnDeath() {
    if (IsDead) return;
    IsDead = true;
    EnemyManager::Died.Raise(*this);
    AnimSetDeadState(true);
    Status.EndLife();
    SetAnimatorSpeed(1);
    Movable->StopMoving();
    OnDeathEvent.Raise(*this);
    EndLife();
    KTweenKill(Object());
    _healthbar->SetActive(false);
    if (IsExplodeOnDeathAvailable) Explode(ExplodeDamage, ExplodeRadius, OnExplodeHitEvent);
    returnToPoolTimer.Start();
}

void EnemyEntity::MarkToExplodeOnDeath(float damage, float radius, bool showMark,
                                       Callback<class HittableTarget&> OnExplodeHit) {
    if (IsExplodeOnDeathAvailable) return;
    IsExplodeOnDeathAvailable = true;
    ExplodeDamage = damage;
    ExplodeRadius = radius;
    OnExplodeHitEvent = std::move(OnExplodeHit);
    if (!showMark) return;
    MarkVisual->SetActive(true);
    MarkVisual->scale = {0, 0, 1};
    Tween::Scale(*MarkVisual, {1, 1, 1}, 0.2f).Along(OutBack);
    Tween::TurnBy(*MarkVisual, 360, 0.3f).Along(OutBack);
}

void EnemyEntity::Explode(float damage, float radius, Callback<class HittableTarget&> OnExplosionHit) {
    IsExplodeOnDeathAvailable = false;
    MarkVisual->SetActive(false);
    if (auto* explosion = StatusPoolManager::GetBombExplosionEntity(nullptr, WorldPosition()))
        explosion->Explode({.damage = damage, .knockBack = 2}, OnExplosionHit, radius);
}

void EnemyEntity::RemoveEnemy() {
    IsDead = true;
    Status.EndLife();
    EndLife();
    returnToPoolTimer.Start();
}

void EnemyEntity::ReturnToPool() {
    Status.EndLife();
    EndLife();
    ezPoolObject->ReturnToPool();
}

// Animation

void EnemyEntity::AnimPlayWalk() { SetAnimatorVelocity(EnemyConfigID == RunnerConfigId ? 2 : 1); }
void EnemyEntity::AnimPlayIdle() { SetAnimatorVelocity(0); }
void EnemyEntity::AnimPlayAttack() {
    if (_animator) _animator->SetTrigger("attack");
}
void EnemyEntity::SetAnimatorVelocity(int velocity) {
    if (_animator) _animator->SetInt("velocity", velocity);
}
void EnemyEntity::SetAnimatorSpeed(float speed) {
    if (_animator) _animator->speed = speed;
}
void EnemyEntity::AnimSetDeadState(bool isDead) {
    if (_animator) _animator->SetBool("isDead", isDead);
}
