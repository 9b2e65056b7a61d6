#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Signal.h"
#include "units/UnitBase.h"
#include "units/towers/LobbedBullet.h"

// Lobs a rock that bursts into a ring of pieces, and explodes.
class UnitEntityExplodingRock : public UnitBase {
public:
    static void Describe(Description& unit);
    void SetPieceCount(int count) { piecesCount = count; }

private:
    void OnReadyFill() override;
    void RockPiecesMove(Vector spawnPoint);

    Ref<EzPool> _explodingRockPool, _rockPiecesPool;
    Ref<SceneObject> _spawnPoint;
    int piecesCount = 8;
    float pieceMoveSpeed = 5;         // units a second
    float _pieceDamageShare = 0.25f;  // of the rock's
};

// It may be critical twice: once as it is thrown, and once more as it explodes.
class ExplodingRock : public LobbedBullet {
public:
    static void Describe(Description& rock);
    void Shoot(Vector targetPoint, Callback<Vector> onReached);

private:
    void OnLand() override;
    void Explode();

    Ref<ParticleEffect> _breakVfx;
    Ref<Signal> _explosionSFX;
    Callback<Vector> _onReached;
};

// Flies straight on through everybody, and breaks at the field's edge.
class ExplodingRockPieces : public BulletBase {
public:
    static void Describe(Description& piece);
    void Move(Vector direction, float speed);

private:
    void OnWake() override;
    void OnFrame() override;
    void OnRPGTriggerEnter(HittableTarget& target) override { HitInPassing(target, 1); }
    void Break();

    Ref<SceneObject> visualHolder;  // with its trigger
    Ref<ParticleEffect> _breakVfx;
    Vector _velocity;
    float _flown = 0;  // seconds
};
