#pragma once
#include "combat/HitData.h"
#include "combat/enemies/EnemyScaling.h"
#include "combat/enemies/EnemyStatus.h"
#include "config/level/WaveEnemyInfo.h"
#include "render/Renderer.h"
#include "scene/WiredEvent.h"
#include "toolkit/Callback.h"
#include "toolkit/KTimer.h"

// One enemy, ordinary or a boss. It comes out of a pool, walks down to its stop line above the wall and lets its attack
// system strike from there, until it dies and goes back to the pool.
class EnemyEntity : public Component {
public:
    static void Describe(Description& enemy);

    // Begins a life, on an active object at its place; DashDown or Move come next.
    void Initialize(float yPos, bool isInGame);
    bool IsInGame() const { return _isInGame; }  // otherwise it only stands there to be shot at
    void SetFullHealth(float health);
    void PopUp();  // its figure grows out of nothing
    void DashDown(float speed, float duration);
    void Move();
    // For the rest of this life neither its legs, nor the crowd, nor any push move it: a boss goes his own ways.
    void LeaveRoad();
    bool HasLeftRoad() const { return _hasLeftRoad; }
    // Its attacks begin as soon as it stands at or below its stop line, wherever it was making for, and is free to
    // move.
    void ReachEnd();
    void ReadyToAttack();  // from where it stands
    void PushBack(float amount);
    void PushBack(float amount, float currentTime);  // in game seconds
    void StopPushBack();
    void SetKinematic(bool isKinematic);
    void GoOn();                             // unless something still holds it
    float GetCurrentMovePercentage() const;  // 1 at the stop line

    // What towers and bosses ask most; the rest is the Status's own.
    void Freeze(float duration) { Status.Freeze(duration); }
    void Stun(float duration) { Status.Stun(duration); }
    void Glued(float duration) { Status.Glued(duration); }
    void Invert(float duration, Callback<EnemyEntity&> OnComplete = {}) { Status.Invert(duration, OnComplete); }
    void MovementSpeedMultiply(float duration, float multiplier) { Status.MovementSpeedMultiply(duration, multiplier); }
    bool HasStatus(StatusEffects status) const { return Status.HasAny(status); }
    bool IsBurning() const { return HasStatus(StatusEffects::Burning); }
    bool IsHeld() const { return Status.IsHeld(); }
    bool IsBoss() const { return EnemyCategory == ::EnemyCategory::Boss; }
    bool CanMove() const { return !IsDead && !IsHidden && !IsHeld(); }
    bool CanAttack() const { return !IsDead && !IsHidden && !HasStatus(StatusEffects::Frozen) && HasReachedEnd; }

    float DamageFactor() const;  // of every hit, before it lowers its health: skills and artifacts against bosses
    HitOutcome TakeHit(const HitData& hit);  // beside a shot's own; the dead take none
    // All that follows from a hit but the lost health; towers also call it to record extra damage.
    void OnTakeDamage(const HitData& hitData);
    const HitData& LastHit() const { return _lastHit; }  // in this life, with the damage that it did
    void OnDeath();
    // The first mark stays.
    void MarkToExplodeOnDeath(float damage, float radius, bool showMark, Callback<class HittableTarget&> OnExplodeHit);
    void Explode(float damage, float radius, Callback<class HittableTarget&> OnExplosionHit);
    void RemoveEnemy();  // without a death
    void ReturnToPool();
    void TryPlayHitSfx();

    void AnimPlayWalk();
    void AnimPlayIdle();
    void AnimPlayAttack();
    void SetAnimatorVelocity(int velocity);
    void SetAnimatorSpeed(float speed);
    void AnimSetDeadState(bool isDead);

    float Exp() const { return _exp; }
    void SetExp(float exp) { _exp = exp; }
    void UpdateHealthValue();

    Ref<class UniqueKey> UniqueKey;  // its kind, and its pool
    ::EnemyCategory EnemyCategory = ::EnemyCategory::Enemy;
    ::EnemySpawnType EnemySpawnType = ::EnemySpawnType::Random;
    float Speed = 1;       // units a second
    float UsingSpeed = 1;  // in this life: later waves are faster
    int EnemyConfigID = 0;
    Ref<class Damagable> Damagable;  // its full health
    EnemyScaling Scaling;
    EnemyStatus Status{*this};
    Ref<class EnemyAttackSystemBase> AttackSystem;
    Ref<SceneObject> VisualHolder;
    Ref<class HittableTarget> HittableTarget;
    Ref<class Movable> Movable;
    Ref<SpriteRenderer> BodySprite;

    bool HasReachedEnd = false, IsDead = false;
    bool IsHidden = false;     // out of play for a while: in a portal, or in the air
    bool HasOwnGait = false;   // another component takes it down the road
    float targetPosition = 0;  // height of its stop line
    float ExplodeDamage = 0, ExplodeRadius = 0;
    bool IsExplodeOnDeathAvailable = false;
    Callback<class HittableTarget&> OnExplodeHitEvent;

    Event<EnemyEntity&> OnDeathEvent;
    // It died, or left without a death. Its handlers go with it: none of them hears of its next life.
    Event<EnemyEntity&> OnLifeEndEvent;
    Event<float, EnemyEntity&, bool> OnTakeDamageEvent;  // damage, and whether it was critical
    Event<> OnReadyToAttackEvent;
    Event<bool, EnemyEntity&> OnFrozenStateChangeEvent, OnGluedStateChangeEvent, OnStunStateChangeEvent;
    WiredEvent<EnemyEntity&> OnInitializeEvent;

protected:
    void OnWake() override;

private:
    friend class EnemyStatus;
    void InitializeForBattle();
    void BeginLife(float maxHealth);
    void EndLife();
    bool IsAtStopLine() const { return WorldPosition().y <= targetPosition; }
    void SetWalkingSpeed();
    void Halt();      // something holds it
    void KeepPace();  // with what slows it down
    void ShowHit();

    Ref<class Label> _healthValue;
    Ref<class ProgressionBar2D> _healthbar;
    Ref<class Animator> _animator;
    Ref<ParticleEffect> _deathVfx;  // of every hit
    Ref<SceneObject> MarkVisual;
    Ref<class Signal> _hitAudioSignal;
    Ref<class EzPoolObject> ezPoolObject;
    HitData _lastHit;

    float _pushbackAmount = 0;  // units for each unit of a hit's knock-back
    float _knockbackCooldown = 0.25f, _nextAllowedKnockbackTime = 0;
    float _exp = 0, spawnYPos = 0;
    bool isDashingDown = false, _hasLeftRoad = false, _isInGame = true;
    float hitSfxMinInterval = 0.5f;
    static inline double _lastHitSfxTime = -1;  // of all enemies, real time

    KTimer pushbackTimer{*this}, returnToPoolTimer{*this};
    Tween _dash;
    Tween _swelling;  // of its figure; kept, or a blast on hundreds would search all tweens for each of them
};
