#pragma once
#include "units/UnitCommon.h"
#include "units/towers/AreaTower.h"

// What so much stored energy makes of a rocket.
struct EnergyStorageTurretFill {
    static void Describe(Description& fill);
    float ScaleAddValue = 0;   // a share of its size
    float DamageAddValue = 1;  // a factor
    float FillValue = 0;       // what its gauge shows, 0 to 1
};

class EnergyStorageTurretFillData : public Asset {
public:
    static void Describe(Description& data);
    EnergyStorageTurretFill GetFillData(int index) const;  // beyond its ends: the nearest one

    std::vector<EnergyStorageTurretFill> EnergyStorageTurretFills;  // the first one is for one unit of energy
    float FillTimes = 1;                                            // seconds for which a rocket is held
};

// Sits on its turret and swells with each ball, then flies to its target in an arc.
class Rocket : public BulletBase {
public:
    static void Describe(Description& rocket);
    void Init();
    void UpdateValue(const EnergyStorageTurretFill& data, float attributeAddScale);
    void Shoot(Vector targetPoint);
    void Explode(bool isShoot);  // one that wasn't fired shows no blast

    Callback<Vector> ReachedEnd;  // with its TargetPoint; not of one that was swallowed
    Vector TargetPoint{0, 8};

private:
    void OnReturn() override { KillAnimation(); }
    void KillAnimation();
    void FaceItsWay();

    float jumpDuration = 1.5f;  // real seconds
    float arcHeight = 2;
    float rotateSpeed = 720;  // degrees a second
    float angleOffset = -90;  // degrees between its picture and its way
    Ref<SceneObject> _visual, _hitEffect;
    Ref<SpriteRenderer> FillImage;
    Ref<ParticleEffect> _trailEffect;
    Ref<Signal> _explosionSFX, _storeSFX;
    float _defaultScale = 1, _damageAddValue = 1;
    Vector _lastPlace;
    Tween moveTween, _pulse;
};

// What a rocket leaves behind, once its turret has learned that.
class FireAreaEntity : public TickingArea {
public:
    static void Describe(Description& fire);

private:
    void OnAppear() override;
    void OnFade() override;
    Ref<SceneObject> _embers;
};

// Once it is full it loads a rocket and holds it for a while. Every ball that passes meanwhile makes it stronger.
class UnitEntityEneryStirageTurret : public UnitBase {
public:
    static void Describe(Description& unit);

    void OnPassthrough(Ball& ball) override;
    void OnWaveEnd() override;
    float FillTimes() const;  // seconds
    float GetAttributeAddScaleValue() const;

private:
    void OnFixedStep() override;
    void OnDestroy() override;
    void OnFillComplete() override;
    void OnReadyFill() override {}
    void SpawnBullet();
    void LoadRocket();  // with what it has stored and the head start of its card
    void Shoot();
    void ClearCurrentBullet();
    bool LeavesFire() const;
    void OnBulletReachedEnd(Vector place);

    Ref<EzPool> _bulletPool, poisonPool;
    Ref<SceneObject> _spawnPoint;
    Ref<EnergyStorageTurretFillData> _fillData;
    TickingAreaSettings _fires;
    Ref<Rocket> _currentBullet;
    bool _fillFull = false;    // it holds one
    int _bulletFillTimes = 0;  // energy stored since the last shot
    float _currentTime = 0;    // for which it has held it
};

// The turret's figure: it opens when it is loaded, and shows off a rocket in the shop.
class EnergyStorageTurretSpine : public UnitSpineBase {
public:
    static void Describe(Description& figure);
    void UpdateSpineInGameShop() override { Show("idle", true); }
    void UpdateSpineInMap() override { Show("idle", false); }
    void UpdateStageInMapStage(bool isFilled) override { Show(isFilled ? "open" : "idle", false); }
    void UpdateSpineInMapShoot() override { Show("idle", false); }

private:
    void Show(std::string_view pose, bool hasRocket);
    Ref<class Animator> _body;
    Ref<SceneObject> _rocket;
};
