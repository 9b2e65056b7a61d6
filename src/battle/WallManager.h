#pragma once
#include "toolkit/EzPool.h"
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

class EnemyEntity;
class Image;
class ParticleEffect;

// Marks the wall's object.
class Wall : public Component {};

// The wall that the enemies attack. When it falls, the run is lost, unless the player is revived.
class WallManager : public SingletonNonpersistent<WallManager> {
public:
    static void Describe(Description& manager);

    float MaxHealth() const { return _maxHP; }
    float CurrentHealth() const { return _currentHP; }  // 0 until the scene has started
    SceneObject* HeartIconTransform() const { return _heartIconTransform; }
    bool IsShieldActive() const { return _shieldTween.IsRunning(); }

    void OnTakeDamage(float damage, Vector hitPoint, bool isForced = false);  // a forced one never misses
    void AddHealth(float amount);
    void SetMaxHP(float hp);
    void SetCurrentHealthByForce(float health);  // as it stands, without limits
    void ActivateShield(float duration);  // seconds during waves in which nothing hits; a second one changes nothing

    Event<float> OnTakeDamageEvent;  // the damage of each hit that didn't miss

private:
    void OnStart() override;
    float GetPlayerLevelWallHpBonus() const;
    bool Misses() const;
    void OnWaveStart() { PauseShield(false); }
    void OnWaveEnd() { PauseShield(true); }
    void PauseShield(bool isPaused);  // between waves it isn't seen: it would lie over the shop
    void OnEnemyGotHit(EnemyEntity& enemy);
    void UpdateHealthUI();
    void ShowHit();
    void WallHitEffect();

    float _maxHP = 0, _currentHP = 0;
    Ref<class Label> _healthText;
    Ref<class Bar> _hpSlider;
    Ref<SceneObject> _heartIconTransform;
    Ref<EzPool> flyingHeartPool;
    Ref<Image> baseIcon;  // where stolen hearts fly to, and how they look
    Ref<Signal> _hitSFX, _lifeStealAudioSignal;
    Ref<ParticleEffect> shieldVFX, addHPVFX;
    Ref<class Shine> shineTween;
    Ref<class SpriteRenderer> _wallSprite;
    Tween _shieldTween;
};
