#pragma once
#include "skills/collection/CommanderAbilityEntity.h"
#include "toolkit/Signal.h"

class EnemyEntity;
class Hitbox;
class HittableTarget;
class ParticleEffect;

// Rolls a barricade up the road for some seconds. What it does to the enemies is the business of its template.
class CommanderAbilityBarricade : public CommanderAbilityEntity {
public:
    static void Describe(Description& ability);
    void SetupStat(CommanderStatList& statList) override;

    float Duration = 10;  // seconds
    float Scale = 1;

private:
    void Release(Callback<> onFinished) override;
    void ShowDust(Vector place);

    Vector SpawnPosition, SpawnRange;  // middle and size of the area in which it appears
    Ref<TemplateFile> BarricadePrefabNew, BarricadeDestroyVFXPrefab;
};

// Throws back whoever the barricade meets, so that those who stood at the wall have to walk up to it again.
class BarricadeFront : public Component {
public:
    static void Describe(Description& front);

private:
    void OnWake() override;
    void OnEnter(HittableTarget& target);

    Ref<class RPGTrigger> _trigger;
    float _shove = 1;  // units
};

// One beam of the laser. While it is on, it hits all that it touches four times a second.
class LaserEntity : public Component {
public:
    static void Describe(Description& beam);
    void SetDamage(float dmg);
    void ActivateLaser();
    void DeactivateLaser() { Object().SetActive(false); }

    float StunnedCritChance = 0, BurnChance = 0, IceShatterChance = 0;  // percent

private:
    void OnWake() override;
    Routine Burn();
    void OnHitSuccess(HittableTarget& target);
    void SpawnIceShatter(const EnemyEntity& enemyEntity) const;

    Ref<::Hitbox> Hitbox;
    Ref<ParticleEffect> _sparks;  // where it hits
};

// Three beams from the commander's eye: one stays straight, two sweep outwards and back.
class CommanderAbilityLaser : public CommanderAbilityEntity {
public:
    static void Describe(Description& ability);
    void SetupStat(CommanderStatList& statList) override;

    float DamagePercent = 0;  // of the deck's average, for each hit
    float Damage = 0;
    float Duration = 3;                                                 // seconds
    float StunnedCritChance = 0, BurnChance = 0, IceShatterChance = 0;  // percent

private:
    void OnStart() override;
    void Release(Callback<> onFinished) override;
    void DeactivateAll();

    std::vector<Ref<LaserEntity>> _laserList;
    float _maxAngle = 15;  // degrees
    Ref<Signal> _sound;
};

// One meteor. It comes down at a slant and hits all in its blast.
class MeteorEntity : public Component {
public:
    static void Describe(Description& meteor);
    void SetDamage(float dmg);
    void DropAtPosition(Vector targetPosition);

    float FrozenCritChance = 0, BurnChance = 0;  // percent

private:
    void OnWake() override;
    void Explode();
    void OnHitSuccess(HittableTarget& target);

    Ref<SceneObject> _rock, _explosionParticle;  // the second begins when it is switched on
    Ref<ParticleEffect> _trailParticle;
    Ref<Hitbox> _hitBox;
    float _speed = 1;  // units a second
    Ref<Signal> _impactSound;
};

// Meteors one after the other, each on another of the enemies that lived when it was released.
class CommanderAbilityMeteorShower : public CommanderAbilityEntity {
public:
    static void Describe(Description& ability);
    void SetupStat(CommanderStatList& statList) override;

    int MeteorCount = 0;
    float DamagePercent = 0;  // of the deck's average, for each meteor
    float Damage = 0;
    float Radius = 1;                                 // as a factor
    float FrozenEnemyCritChance = 0, BurnChance = 0;  // percent

private:
    void Release(Callback<> onFinished) override;
    void SpawnMeteor();

    Template<MeteorEntity> MeteorEntityPrefab;
    float SpawnDelay = 1;              // seconds between two
    Vector SpawnPosition, SpawnRange;  // middle and size of the area on which they fall once no enemy is left
    std::vector<Ref<EnemyEntity>> _targets;
};
