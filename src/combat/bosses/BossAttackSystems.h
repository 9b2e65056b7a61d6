#pragma once
#include "combat/enemies/EnemyAttackSystemBase.h"

class FieldMark;
class ParticleEffect;
class Signal;

// Throws volleys that come down anywhere along the wall.
class BossMultiShootAttackSystem : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system);
    void Attack() override;
    void SetCanShoot(bool state) { CanShoot = state; }

private:
    void Shoot();
    void OnBulletHit(class EnemyBullet& bullet);

    bool CanShoot = true;
    int _bulletCount = 3;  // in a volley
    Ref<class EzPool> _bulletPool;
    Ref<SceneObject> _bulletSpawnPoint;
    Ref<ParticleEffect> muzzleVfx;
    Ref<Signal> _shootSfx;
};

// Patrols from side to side, and leaves a minion behind again and again.
class BossMovingSummonerAttackSystem : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system);
    void Attack() override;
    void OnDeath(EnemyEntity&) override;

private:
    Routine Patrol();
    Routine MoveLeft() const { return MoveTo(-_moveRange); }
    Routine MoveRight() const { return MoveTo(_moveRange); }
    Routine MoveTo(float x) const;
    Routine KeepSpawning();
    void SpawnEnemy() const;

    float _moveRange = 4;
    float _moveSpeed = 3;  // units a second
    Ref<SceneObject> _spawnPosition;
    Template<EnemyEntity> enemyToSpawn;

    Routine _patrol, _spawning;
};

// Leaps across the upper field whenever its template says so. From the crouch to the landing nothing hurts it.
class BossSplittingSummonerAttackSystem : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system);
    void Attack() override {}
    void OnDeath(EnemyEntity&) override;
    void Jump();

private:
    Routine Leap();
    void ShowHeight(float share) const;  // 1 at the top
    void Land() const;

    float _delayToJump = 1;  // real seconds
    float moveDuration = 1;  // seconds
    Ref<SceneObject> _visual, _healthbar, _shadow;
    Ref<FieldMark> _landingMark;
    Ref<ParticleEffect> _guardVfx, _landVfx;
    Ref<Signal> _jumpSfx, _landSfx;

    Vector _initialHealthbarPosition, _initialShadowPosition;
    Routine _leap;
};

// Burns the wall with a beam for some seconds, flies to another place, and does it again.
class BossFlyingLaserBirdAttackSystem : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system);
    void Attack() override;
    void OnDeath(EnemyEntity&) override;

private:
    Routine BurnAndFly();
    Routine ShootLaser();
    Routine MoveToRandomPosition() const;
    void ShowBeam(float reach) const;  // a share of the way to the wall; 0: none
    Vector BeamEnd() const;

    float _damageFreq = 0.5f;  // seconds between two ticks of damage
    float _beamSeconds = 3, _flightSeconds = 0.7f;
    Ref<SceneObject> _muzzle;
    std::vector<Ref<class LineRenderer>> _lineRend;  // its layers
    Ref<ParticleEffect> _muzzleVFX, _hitVFX;
    Ref<Signal> _laserSfx;

    Routine _cycle;
};
