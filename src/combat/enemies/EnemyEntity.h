#pragma once
#include "combat/enemies/StatusEffects.h"
#include "config/level/WaveEnemyInfo.h"
#include "render/Renderer.h"
#include "scene/WiredEvent.h"
#include "toolkit/Callback.h"
#include "toolkit/KTimer.h"
#include "tween/Tween.h"

struct HitData;

// One enemy, ordinary or a boss. It comes out of a pool, walks down to its stop line above the wall and lets its attack
// system strike from there, until it dies and goes back to the pool.
class EnemyEntity : public Component {
public:
    static void Describe(Description& enemy);

    // Begins a life, on an active object at its place; DashDown or Move come next.
    void Initialize(float yPos, bool isInGame);
    virtual void DashDown(float speed, float duration);
    virtual void Move();
    void ReadyToAttack();  // it stands at its stop line
    void ReachEnd() { ReadyToAttack(); }
    void PushBack(float amount);
    void PushBack(float amount, float currentTime);  // in game seconds
    void StopPushBack();
    void SetKinematic(bool isKinematic);
    float GetCurrentMovePercentage() const;  // 1 at the stop line

    void Freeze(float duration);  // a second one doesn't extend the first
    void UnFreeze();
    void Stun(float duration);
    void UnStun();
    void Glued(float duration);  // real seconds
    void UnGlued();
    // Its strikes heal the wall; a second one begins anew.
    void Invert(float duration, Callback<EnemyEntity&> OnComplete = {});
    void UnInvert();
    void MovementSpeedMultiply(float duration, float multiplier);  // no duration: until the next one or the reset
    void ResetMovementSpeedMultiplier() { SetMovementSpeedMultiplier(1); }
    int BurnCount() const { return _burnCount; }
    void SetBurnCount(int count);
    bool IsBurning() const { return _burnCount > 0; }

    // Any of them.
    bool HasStatus(StatusEffects status) const { return (currentStatus & status) != StatusEffects::None; }
    bool HasAny(StatusEffects status) const { return HasStatus(status); }
    void AddStatus(StatusEffects status) { currentStatus = currentStatus | status; }
    void RemoveStatus(StatusEffects status) { currentStatus = currentStatus & ~status; }
    std::vector<StatusEffects> GetActiveStatusEffects() const;
    bool IsHeld() const { return HasStatus(StatusEffects::Stunned | StatusEffects::Glued | StatusEffects::Frozen); }
    bool CanMove() const { return !IsDead && !IsHidden && !IsHeld(); }
    bool CanAttack() const { return !IsDead && !IsHidden && !HasStatus(StatusEffects::Frozen) && HasReachedEnd; }

    // All that follows from a hit but the lost health; towers also call it to record extra damage.
    void OnTakeDamage(const HitData& hitData);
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

    static const struct LoopDiffConfig* GetLoopDiffConfig(int chapterIndex);  // none before the campaign repeats

    Ref<class UniqueKey> UniqueKey;  // its kind, and its pool
    ::EnemyCategory EnemyCategory = ::EnemyCategory::Enemy;
    ::EnemySpawnType EnemySpawnType = ::EnemySpawnType::Random;
    float Speed = 1;       // units a second
    float UsingSpeed = 1;  // in this life: later waves are faster
    int EnemyConfigID = 0;
    Ref<class Damagable> Damagable;  // its full health
    // Of waves that give no health themselves.
    float PerLevelHpIncrease = 0, PerChapterHpIncrease = 0, ExtraHealthMultiplierOnLoop = 0;
    bool ChangeColorOnLoop = false;
    std::vector<Colour> LoopColorList;  // of its body, by how often the campaign was won
    Ref<class EnemyAttackSystemBase> AttackSystem;
    Ref<SceneObject> VisualHolder;
    Ref<class HittableTarget> HittableTarget;
    Ref<class Movable> Movable;
    Ref<SpriteRenderer> BodySprite;
    Colour DefaultMaterial = Clear, InvertedMaterial = Clear;  // laid over the body
    bool canBeFrozen = true, canBeStunned = true, canBeGlued = true, canBeInverted = false;

    bool HasReachedEnd = false, IsDead = false;
    bool IsHidden = false;     // out of play for a while, as some bosses are
    float targetPosition = 0;  // height of its stop line
    float ExplodeDamage = 0, ExplodeRadius = 0;
    bool IsExplodeOnDeathAvailable = false;
    Callback<class HittableTarget&> OnExplodeHitEvent;

    Event<EnemyEntity&> OnDeathEvent;
    Event<float, EnemyEntity&, bool> OnTakeDamageEvent;  // damage, and whether it was critical
    Event<> OnReadyToAttackEvent;
    Event<bool, EnemyEntity&> OnFrozenStateChangeEvent, OnGluedStateChangeEvent, OnStunStateChangeEvent;
    WiredEvent<EnemyEntity&> OnInitializeEvent;

protected:
    void OnWake() override;
    void OnStart() override;

private:
    void InitializeForBattle();
    float GetBaseHealth(const struct WaveInfo& wave, const struct EnemyConfig* config) const;
    void BeginLife(float maxHealth);
    void Hold(StatusEffects status, const Event<bool, EnemyEntity&>& event);
    void Release(StatusEffects status, const Event<bool, EnemyEntity&>& event);
    void SetWalkingSpeed();
    void SetMovementSpeedMultiplier(float multiplier);
    void GoOn();  // once nothing holds it any more
    void ShowHit();
    void ShowStatus();
    void DropCoin() const;
    void AddDamageRecords(float damage) const;
    void AddKillRecords() const;

    Ref<class Label> _healthValue;
    Ref<class ProgressionBar2D> _healthbar;
    Ref<class Animator> _animator;
    Ref<ParticleEffect> _deathVfx;  // of every hit
    Ref<ParticleEffect> stunVfx;
    Ref<class IceCube> _iceCube;
    Ref<SceneObject> MarkVisual;
    Ref<class Signal> _hitAudioSignal;
    Ref<class EzPoolObject> ezPoolObject;
    Ref<class UnitCommon> _damagerUnit;  // who hit it last

    StatusEffects currentStatus = StatusEffects::None;
    float _pushbackAmount = 0;  // units for each unit of a hit's knock-back
    float _knockbackCooldown = 0.25f, _nextAllowedKnockbackTime = 0;
    float movementSpeedMultiplier = 1;
    float _defaultHealth = -1;  // of the template; -1: not known yet
    float _exp = 0, spawnYPos = 0;
    int _burnCount = 0;
    bool isDashingDown = false;
    float hitSfxMinInterval = 0.5f;
    static inline double _lastHitSfxTime = -1;  // of all enemies, real time

    KTimer pushbackTimer{*this}, stunTimer{*this}, movementSpeedResetTimer{*this}, freezeTimer{*this},
        returnToPoolTimer{*this};
    Tween _dash, _glue, _invert, _flash;
};
