#pragma once
#include "config/level/WaveEnemyInfo.h"
#include "toolkit/Singletons.h"

class EnemyEntity;
struct WaveInfo;

// Which enemy a tower aims at.
enum class TargetType { None, First, Nearest, Random, Farthest, MaxHP };  // nearest to the wall

// Sends the enemies of a wave, entry by entry, knows all that live, pays for those that die, and finds targets for the
// towers.
class EnemyManager : public SingletonNonpersistent<EnemyManager> {
public:
    static void Describe(Description& manager);
    static inline Event<EnemyEntity&> GotHit, Died;  // any of them; its LastHit tells by whom

    void StartWave(int waveIndex, WaveInfo& waveInfo);  // which stays where it is until the next one
    void ClearActiveSpawns() { _activeSpawns.clear(); }
    // Switched on, but its life hasn't begun.
    EnemyEntity* TakeFromPool(const class UniqueKey& kind, Vector place);
    EnemyEntity* SpawnEnemyPrefab(const Template<EnemyEntity>& enemy);
    void SpawnEnemiesGrid(Vector centerPosition, const Template<EnemyEntity>& enemy, int totalCount);
    void RegisterEnemy(EnemyEntity* enemy);  // one that came some other way
    void SpawnOfflineBoss();

    float RoadHalfWidth() const { return _xBound + _shoulder; }
    int AliveEnemyCount() const { return static_cast<int>(AliveEnemyList.size()); }
    EnemyEntity* GetEnemy(TargetType type);  // the same answer for a fifth of a second
    EnemyEntity* GetClosestEnemyEntity(Vector from, float ignoreDistance) const;  // farther away than that
    std::vector<Ref<EnemyEntity>> GetEnemiesSortedByDistance() const;             // nearest to the wall first
    std::vector<Ref<EnemyEntity>> GetClosestEnemiesFromPoint(Vector point) const;

    // Heights: where they appear, come into range, and stop.
    Ref<SceneObject> SpawnPosition, AlertPosition, TargetPosition;
    std::vector<Ref<EnemyEntity>> AliveEnemyList;  // in the order in which they came
    int TotalEnemyCount = 0;                       // planned for the wave
    bool CanSpawn = true;
    bool IgnoreInvertedEnemyFromTarget = false;

    Event<EnemyEntity&> OnEnemyDeathEvent;
    Event<const WaveEnemyInfo&> OnStartSpawingWaveEvent;

private:
    struct ActiveSpawnWave {  // an entry whose enemies come one after the other
        WaveEnemyInfo WaveInfo;
        double NextSpawnTime = 0;
        int SpawnedCount = 0;
    };
    void OnFixedStep() override;
    void StartEnemyWave();  // the current entry
    void SpawnAll(const WaveEnemyInfo& entry);
    EnemyEntity* SpawnAt(Vector place, const Template<EnemyEntity>& enemy, bool isInGame = true, float dashSpeed = 11);
    void OnEnemyMissing();  // an announced one couldn't be made
    void OnEnemyDeath(EnemyEntity& enemy);
    void CountKill();
    void OnEnemyTakeDamage(float damage, EnemyEntity& enemy, bool isCritical);
    EnemyEntity* FindTarget(TargetType type);
    EnemyEntity* FindRandomTarget() const;
    bool IsInRange(const EnemyEntity& enemy) const;
    template <class Measure> std::vector<Ref<EnemyEntity>> GetInRangeBy(Measure measure) const;  // least first

    float _xBound = 4.2f;                      // enemies appear so far to both sides
    float _shoulder = 0;                       // and a crowd spreads by so much more
    std::vector<int> _minimumAlivePerWave{0};  // by wave; the stream hurries until so many live

    WaveInfo* _currentWaveInfo = nullptr;
    int _currentEnemyWaveIndex = 0, _currentEnemyKills = 0;  // since the entry began
    int _minAliveCount = 0;
    float _earningPerEnemyKill = 0;
    std::vector<ActiveSpawnWave> _activeSpawns;

    std::vector<EnemyEntity*> _candidates;  // of the present query
    Ref<EnemyEntity> _cachedEnemy;
    double _lastCacheTime = -1e9;
    TargetType _lastTargetType = TargetType::None;
};
