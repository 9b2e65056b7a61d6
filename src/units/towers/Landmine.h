#pragma once
#include "base/Area.h"
#include "toolkit/Callback.h"
#include "toolkit/Signal.h"
#include "units/UnitBase.h"
#include "units/towers/LobbedBullet.h"

// Lies where it has landed, over any number of waves and whatever becomes of its tower, until an enemy comes near.
class Landmine : public LobbedBullet {
public:
    static void Describe(Description& mine);
    void SetRadius(float radius);
    void SetBurnChance(float percent) { _burnChance = percent; }
    void SetStunChance(float percent) { _stunChance = percent; }
    void SetOnExplodeCallback(Callback<> handler) { OnExplodeEvent = std::move(handler); }
    void Shoot(Vector targetPoint);
    bool IsSpent() const { return _state == State::Spent; }
    struct KeptMine Record() const;
    void Lie(const KeptMine& kept);  // as it lay when the run was saved

private:
    enum class State { Spent, Flying, Armed };
    void OnWake() override;
    void OnLand() override { OnReach(); }
    void OnReach();
    void OnEnemyEnterRange();
    void Explode();
    void Blast();
    void Afflict() const;

    Ref<class RPGCollider> _rpgCollider;  // what sets it off, and what it hits
    Ref<RPGTrigger> _range;
    Ref<SpriteRenderer> _sprite;
    int _flyingOrder = 0, _buriedOrder = 0;  // over the enemies, and below them
    Ref<ParticleEffect> _alertVFX;
    Ref<Signal> _explosionSFX;
    float _fuseSeconds = 0.5f, _stunSeconds = 5;
    float _burnChance = 0, _stunChance = 0;
    State _state = State::Spent;
    Tween _fuse;
    Callback<> OnExplodeEvent;
};

// Throws mines in front of the wall. While as many lie there as it may have, it takes no charge.
class UnitEntityLandmine : public UnitBase {
public:
    static constexpr int HeroId = 21;  // its skills widen every mine, whoever throws it
    static void Describe(Description& unit);
    bool IsLocked() const { return ActiveMineCount >= MaxActiveMine; }
    void Own(Landmine& mine);  // it counts until it explodes

    int ActiveMineCount = 0, MaxActiveMine = 1;
    float BlastRadius = 1;
    float BurnChance = 0, StunChance = 0;  // percent

private:
    void OnReadyFill() override;
    void OnExplode() { SetActiveMineCount(ActiveMineCount - 1); }
    void SetActiveMineCount(int count);

    Ref<EzPool> _minePool;
    Ref<SceneObject> _spawnPoint, LockHolder;
    Ref<ParticleEffect> _muzzleVfx;
    Area _minefield{-3, 0.5f, 3, 4.5f};  // from the middle of the line at which enemies stop
};
