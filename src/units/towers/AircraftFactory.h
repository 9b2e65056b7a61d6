#pragma once
#include "units/BulletBase.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"

class Animator;
enum class GameState;

// Sends out planes. What they can do grows with its level in the roster.
class UnitEntityAircraftFactory : public UnitBase {
public:
    static void Describe(Description& unit);
    bool BuildsSuperShips() const { return UnitCommon->MetaLevel() >= _superShipLevel; }

private:
    void OnFillComplete() override;
    void OnReadyFill() override {}
    void SpawnBullet();

    Ref<EzPool> _aircraftPool;
    Ref<SceneObject> _spawnPoint;
    int _moreBulletsLevel = 5, _secondPlaneLevel = 13, _superShipLevel = 15;
};

// Flies to some enemy and circles it, firing rings of bullets. After each lap it looks for another one.
class Aircraft : public BulletBase {
public:
    static void Describe(Description& plane);
    static bool IsValidTarget(const EnemyEntity* enemy);
    void Init(bool isHight, bool hasMoreBullets);  // isHight: it is a super ship

    Ref<EnemyEntity> TargettedEnemy;

private:
    void OnWake() override;
    void OnFrame() override;
    void OnReturn() override { TargettedEnemy = nullptr; }
    void OnGameStateChanged(GameState state);
    bool ChangeTarget();  // false when there is no other
    Vector Approach(Vector way) const;
    void Arrive(Vector way);
    void Circle(Vector way);
    void UpdateRotation(Vector direction);
    void Shoot();

    float orbitDuration = 3;        // seconds of flight
    float orbitAngularSpeed = 240;  // degrees a second
    float flySpeed = 8;             // units a second
    float minOrbitRadius = 0.5f;
    float orbitTransitionDuration = 0.2f;  // seconds from flying to circling
    float shootInterval = 5;               // seconds between two rings
    int baseBulletCount = 4;
    float level5BulletAdd = 0.5f, level15DamageAdd = 0.5f;  // shares
    float rotationOffset = -90;                             // degrees between its picture and its way
    float rotationFollowSpeed = 720;                        // degrees a second
    Ref<EzPool> bulletPool;
    Ref<Animator> _figure;
    Ref<Signal> _shootSFX;

    int _bulletCount = 0;
    float _nowShootInterval = 0;
    float _secondsLeft = 0;
    bool _hasShotOnFirstOrbit = false;
    struct Orbit {
        float radius, angle;  // degrees
        float seconds = 0, lapDegrees = 0, ringTimer = 0;
    };
    std::optional<Orbit> _orbit;  // none while it flies to its target
};

// One bullet of such a ring. It may split where it hits.
class AircraftBullet : public BulletBase {
public:
    static void Describe(Description& bullet);
    static void Fire(EzPool& pool, const BulletBase& from, Vector direction);  // inherits unit, damage, critical chance

private:
    void OnWake() override;
    void OnRPGBulletCollided(RPGBullet& bullet, HittableTarget& target) override;
    void Shoot(Vector direction);
    void TrySplit();

    int penetrateValue = 1;  // enemies that it may hit
    int ricochetValue = 0;
    float travelSpeed = 7, aliveDuration = 3;
    bool canSplit = false, splitOnlyOnce = true;
    int splitCount = 2;
    float splitAngle = 30;  // degrees between two
    Ref<EzPool> splitBulletPool;
    Ref<ParticleEffect> hitEffect;

    bool _hasSplit = false;
    long long _lastHitFrame = -1;
    Ref<HittableTarget> _lastHitTarget;
};

// The factory's figure: it shows which planes it builds.
class AircraftFactorySpine : public UnitSpineBase {
public:
    static void Describe(Description& figure);
    std::string_view GetAnimationIdleName() const;
    void UpdateSpineInGameShop() override { UpdateSpineInMap(); }
    void UpdateSpineInMap() override;
    void UpdateStageInMapStage(bool) override {}
    void UpdateSpineInMapShoot() override {}

private:
    Ref<UnitEntityAircraftFactory> _factory;
    Ref<Animator> _body;
};
