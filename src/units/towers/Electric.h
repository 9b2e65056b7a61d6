#pragma once
#include "combat/enemies/StatusEffects.h"
#include "render/Renderer.h"
#include "units/UnitBase.h"

// The colours of one layer of a bolt.
struct ElectricLineColorSetter {
    static void Describe(Description& setter);
    void SetLevel(int level) const;

    Ref<LineRenderer> line;
    std::vector<Colour> levelWiseMaterial;  // by merge level
};

// One bolt of lightning. It grows from something to an enemy, and then flickers between the two wherever they go.
class ElectricLine : public Component {
public:
    static void Describe(Description& line);
    void Shoot(const SceneObject& source, EnemyEntity& enemy, Vector offset, float speed);  // speed: lengths a second
    void Aim(const SceneObject& source, EnemyEntity& enemy, Vector offset);                 // at full length at once
    void Stop() { Object().SetActive(false); }
    void SetLevel(int level) const;
    bool HasReachedEnd() const { return _grown >= 1; }

    Event<> ReachedEnd;
    Vector SourceOffset;
    Ref<EnemyEntity> TargetEnemy;  // none: it stays as it is

private:
    void OnFrame() override;
    void SetLine(Vector start, Vector end);
    void PositionSparks(Vector start, Vector end) const;

    std::vector<ElectricLineColorSetter> lineColorSetters;  // drawn over each other
    Ref<ParticleEffect> midSparks, endSparks;
    float _kinkLength = 0.7f, _kinkWidth = 0.25f;
    Ref<const SceneObject> Source;
    Vector _targetOffset;
    float _grown = 0, _speed = 0;
};

// Discharges for some ticks: into its target, and from there into those around it. Each tick hits them all in full.
class UnitEntityElectric : public UnitBase {
public:
    static void Describe(Description& unit);
    bool IsDischarging() const { return _isHitting; }

    // From one enemy of the chain to all of them.
    bool CanSpreadBurn = false, CanSpreadFreeze = false;

private:
    void OnReadyFill() override;
    void OnFixedStep() override;
    void OnWaveEnd() override;
    void MakeLines();
    void RefreshLineLevels() const;
    bool BeginChain();  // false when there is nobody
    void OnReachedEnd() { Branch(false); }
    void Branch(bool isAtOnce);
    void Affect(EnemyEntity& enemy);
    void OnAnyEnemyDied(EnemyEntity& enemy);
    void RecalculateEnemies();
    void ForgetChain();
    void Tick();
    bool CanBurn() const { return CanSpreadBurn && AnyHas(StatusEffects::Burning); }
    bool CanFreeze() const { return CanSpreadFreeze && AnyHas(StatusEffects::Frozen); }
    bool AnyHas(StatusEffects status) const;
    void StopAllElectricLines(size_t startIdx) const;
    void EndDischarge();

    int damageTicks = 4;
    float tickDuration = 0.5f;  // seconds
    float travelSpeed = 5;      // of a bolt, in its own lengths a second
    Vector enemyOffset{0, 0.25f};
    int chainCount = 3;               // enemies besides the first
    float _spreadFreezeDuration = 2;  // seconds
    Template<ElectricLine> _line;
    Ref<SceneObject> spawnPoint;
    Ref<ParticleEffect> muzzleVfx;

    std::vector<Ref<ElectricLine>> _electricLines;  // the first one leaves the tower
    Ref<EnemyEntity> _firstEnemy;
    std::vector<Ref<EnemyEntity>> _nextEnemies, _affectedEnemies;
    bool _isHitting = false;
    int _currentTick = 0;
    float _currentTickTimer = 0;
    Tween _recalculateEnemiesTimer;
};
