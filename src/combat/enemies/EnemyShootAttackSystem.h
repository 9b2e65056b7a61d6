#pragma once
#include "combat/enemies/EnemyAttackSystemBase.h"

// Throws other enemies ahead. Each joins the wave, and can't be hit before it lands.
class EnemyShootAttackSystem : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system);
    void Attack() override;

private:
    void OnEnable() override { _throwCount = 0; }
    void Launch();
    float LandingHeight(float stopLine) const;
    void Fly(EnemyEntity& launched, Vector landing);
    static void Land(EnemyEntity& launched);

    Template<EnemyEntity> shootEntity;
    Ref<SceneObject> _spawnPoint;
    Ref<class Signal> _spawnSignal;
    float _attackAnimLockDuration = 0.9f;  // real seconds
    // After so many throws each takes so many times as long as the one before. Otherwise towers that hit whoever is
    // nearest might never get to him, and the wave would never end.
    int _freshThrows = 30;
    float _tiring = 1.15f;
    int _throwCount = 0;
    float _shootForwardDistance = 2;
    float _flightDuration = 1.5f, _arcHeight = 1.5f;
    float _inFlightScale = 0.3f, _scaleUpStartNormalized = 0.6f;  // it is so small until this share of its flight
    float _backwardDistance = 0.35f, _backwardDurationNormalized = 0.3f;  // the swing at its beginning
};
