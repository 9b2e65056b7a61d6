/*
 * Runs a wave as a list of entries. StartWave picks the wave and StartEnemyWave opens its current
 * entry, which either comes at once through SpawnAll or joins the streams that OnFixedStep feeds.
 * Spawned enemies are taken from the pool, begun and then registered, which connects their deaths
 * to this manager. Deaths and failed spawns both reach CountKill, and enough of them open the next
 * entry, so spawning can lead back into StartEnemyWave. The list of living enemies built on the
 * way also answers the towers' queries.
 */
#include "combat/enemies/EnemyManager.h"
#include "base/Random.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WaveManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyPool.h"
#include "combat/feedback/DPIManager.h"
#include "config/ConfigManager.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "platform/Device.h"
#include "units/UnitCommon.h"

void EnemyManager::Describe(Description& manager) {
    manager.Fields<&EnemyManager::SpawnPosition, &EnemyManager::TargetPosition, &EnemyManager::AlertPosition,
                   &EnemyManager::_xBound, &EnemyManager::_shoulder, &EnemyManager::_minimumAlivePerWave>();
}

// The entries of a wave

// The tables may have changed since the run began.
static void RefreshFromTables(WaveInfo& wave) {
    // Gives -1 for a place outside the list instead of reading past its end.
    const auto at = [](const auto& ids, int place) -> int {
        return place >= 0 && place < static_cast<int>(ids.size()) ? ids[static_cast<size_t>(place)] : -1;
    };
    const auto* chapter = ConfigManager::FindRow<ChapterConfigTable>(wave.ChapterIndex);
    if (!chapter || chapter->ChapterLevelList.empty()) return;
    const int lastLevel = static_cast<int>(chapter->ChapterLevelList.size()) - 1;
    // The level is clamped but the wave is not: with three levels, a LevelIndex of 5 uses the
    // third. If a row is missing on the way, the wave keeps the values it has.
    const auto* level = ConfigManager::FindRow<LevelConfigTable>(
        at(chapter->ChapterLevelList, std::clamp(wave.LevelIndex, 0, lastLevel)));
    const auto* config = level ? ConfigManager::FindRow<WaveConfigTable>(at(level->WaveList, wave.WaveIndex)) : nullptr;
    if (config) wave.Refresh(*config);
}

void EnemyManager::StartWave(int waveIndex, WaveInfo& waveInfo) {
    RefreshFromTables(waveInfo);
    _currentWaveInfo = &waveInfo;
    _currentEnemyWaveIndex = 0;
    // Waves past the end of the list use its last number: with {0, 3, 5}, wave 7 keeps 5 alive.
    // The list must hold at least one number, or there is nothing to clamp to.
    _minAliveCount = _minimumAlivePerWave[static_cast<size_t>(
        std::clamp(waveIndex, 0, static_cast<int>(_minimumAlivePerWave.size()) - 1))];
    StartEnemyWave();
}

void EnemyManager::StartEnemyWave() {
    if (!CanSpawn || !GameManager::IsInState(GameState::Gameplay)) return;
    const std::vector<WaveEnemyInfo>& entries = _currentWaveInfo->EnemyWaveInfoList;
    if (_currentEnemyWaveIndex >= static_cast<int>(entries.size()))
        return Log::Info("All enemies for the current wave have been spawned.");

    // A copy, so that the entry stays as it is whatever the calls below do to the list.
    const WaveEnemyInfo entry = entries[static_cast<size_t>(_currentEnemyWaveIndex)];
    _currentWaveInfo->RecalculateEarning(LevelDataContainer::Instance());
    _currentEnemyKills = 0;
    OnStartSpawingWaveEvent.Raise(entry);
    TotalEnemyCount = _currentWaveInfo->GetTotalEnemyCount();
    // An income of 120 for 40 enemies pays 3 for each kill. The lower limit of 1 keeps an empty
    // wave from dividing by zero.
    _earningPerEnemyKill =
        static_cast<float>(_currentWaveInfo->TotalIncome) / static_cast<float>(std::max(1, TotalEnemyCount));
    // Ordinary enemies of a Random entry come one by one, the first already due now. Bosses, other
    // spawn types and entries without a prefab go to SpawnAll.
    if (entry.EnemySpawnType == EnemySpawnType::Random && entry.EnemyPrefab &&
        Template<EnemyEntity>(entry.EnemyPrefab)->EnemyCategory != EnemyCategory::Boss)
        _activeSpawns.push_back({entry, Time::Game()});
    else SpawnAll(entry);
}

void EnemyManager::SpawnAll(const WaveEnemyInfo& entry) {
    // Ordinary enemies come as a block around a random column. What is left for the loop below is
    // bosses, and entries without a prefab, whose enemies are all reported as missing so that the
    // wave still moves on.
    const Template<EnemyEntity> enemy = entry.EnemyPrefab;
    if (enemy && enemy->EnemyCategory != EnemyCategory::Boss)
        return SpawnEnemiesGrid({Random::Between(-_xBound, _xBound), SpawnPosition->WorldPosition().y, 0}, enemy,
                                entry.SpawnCount);
    for (int i = 0; i < entry.SpawnCount; ++i) {
        if (!SpawnEnemyPrefab(enemy)) OnEnemyMissing();
    }
}

// Goes backwards, since entries may be added and removed meanwhile.
void EnemyManager::OnFixedStep() {
    if (!CanSpawn) return;
    // With a minimum of 5 and 2 alive, 3 are lacking, and up to 3 entries may send an enemy in
    // this step without waiting for their time. An entry sends at most one a step.
    int lacking = std::max(0, _minAliveCount - AliveEnemyCount());
    for (size_t i = _activeSpawns.size(); i-- > 0;) {
        // The list may have become shorter while an enemy was made further down the loop.
        if (i >= _activeSpawns.size()) continue;
        ActiveSpawnWave& wave = _activeSpawns[i];
        if (wave.SpawnedCount >= wave.WaveInfo.SpawnCount) {
            _activeSpawns.erase(_activeSpawns.begin() + static_cast<ptrdiff_t>(i));
            continue;
        }
        const bool hurries = lacking > 0;
        if (!hurries && !Time::HasCome(wave.NextSpawnTime, Time::Game())) continue;
        // Count and time are written before the spawn, and nothing reads the entry after it: a
        // missing enemy can start the next entry, which adds to the list and may leave this
        // reference dangling.
        ++wave.SpawnedCount;
        wave.NextSpawnTime = Time::Game() + (hurries ? 0 : wave.WaveInfo.SpawnDelayEnemy);
        if (!SpawnEnemyPrefab(Ref(wave.WaveInfo.EnemyPrefab))) OnEnemyMissing();
        if (hurries && --lacking == 0) return;
    }
}

// Making enemies

EnemyEntity* EnemyManager::SpawnEnemyPrefab(const Template<EnemyEntity>& enemy) {
    // Callers that announced the enemy must report a null answer through OnEnemyMissing, or its
    // kill is never counted.
    if (!CanSpawn || !enemy) return nullptr;
    const float x = enemy->EnemyCategory == EnemyCategory::Boss ? 0 : Random::Between(-_xBound, _xBound);
    return SpawnAt({x, SpawnPosition->WorldPosition().y, 0}, enemy);
}

// Fills rows from left to right, each row half a unit above the last. For 12 enemies there are 5
// columns and a half width of 1; with a bound of 4.2 the limit is 3.6, so a centre at 4 moves to
// 2.6 and the columns run from 1.6 to 3.6. The template must not be null, and the bound must be at
// least 2.1 for 7 columns to fit the clamp.
void EnemyManager::SpawnEnemiesGrid(Vector centerPosition, const Template<EnemyEntity>& enemy, int totalCount) {
    if (!CanSpawn) return;
    const int columns = totalCount < 10 ? 3 : totalCount < 26 ? 5 : 7;
    const float spacing = 0.5f, halfWidth = static_cast<float>(columns - 1) * spacing / 2, limit = _xBound - 0.6f;
    const float left = std::clamp(centerPosition.x, halfWidth - limit, limit - halfWidth) - halfWidth;
    for (int i = 0; i < totalCount; ++i) {
        Log::Info("<color=yellow>要生成的怪物 : ", enemy->Object().name, " id: ", enemy->EnemyConfigID, "</color>");
        const Vector place{left + static_cast<float>(i % columns) * spacing,
                           centerPosition.y + static_cast<float>(i / columns) * spacing, 0};
        const EnemyEntity* spawned = SpawnAt(place, enemy);
        if (spawned)
            Log::Info("<color=yellow>生成的怪物 : ", spawned->Object().name, " id: ", spawned->EnemyConfigID,
                      "</color>");
        else OnEnemyMissing();
    }
}

// Gives null if the pool has no enemy to offer. Rotation and scale are reset because an earlier
// life may have changed them, and the object is switched on last, so that whatever runs then finds
// it in its new place.
EnemyEntity* EnemyManager::TakeFromPool(const UniqueKey& kind, Vector place) {
    EnemyEntity* enemy = EnemyPool::GetEnemy(kind);
    if (!enemy) return nullptr;
    SceneObject& object = enemy->Object();
    object.SetParent(Object());
    object.SetWorldPosition(place);
    object.rotation = {};
    object.scale = {1, 1, 1};
    object.SetActive(true);
    return enemy;
}

// The order matters: the enemy must be taken and placed before its life begins, and it is
// registered last, so that it joins the living only when it is set up. The template must not be
// null.
EnemyEntity* EnemyManager::SpawnAt(Vector place, const Template<EnemyEntity>& enemy, bool isInGame, float dashSpeed) {
    EnemyEntity* spawned = TakeFromPool(*enemy->UniqueKey, place);
    if (!spawned) return nullptr;
    spawned->Initialize(TargetPosition->WorldPosition().y, isInGame);
    spawned->PopUp();
    spawned->DashDown(dashSpeed, 0.25f);
    RegisterEnemy(spawned);
    return spawned;
}

// May be called again for the same enemy. Handlers are removed before they are added, since a
// second subscription would show each hit twice, and the list takes an enemy only once.
void EnemyManager::RegisterEnemy(EnemyEntity* enemy) {
    if (!enemy) return;
    enemy->OnDeathEvent.RemoveEach<&EnemyManager::OnEnemyDeath>(this);
    enemy->OnTakeDamageEvent.RemoveEach<&EnemyManager::OnEnemyTakeDamage>(this);
    enemy->OnDeathEvent.Add<&EnemyManager::OnEnemyDeath>(this);
    enemy->OnTakeDamageEvent.Add<&EnemyManager::OnEnemyTakeDamage>(this);
    if (std::ranges::find(AliveEnemyList, enemy, &Ref<EnemyEntity>::Get) == AliveEnemyList.end())
        AliveEnemyList.emplace_back(enemy);
}

void EnemyManager::SpawnOfflineBoss() {
    for (EnemyEntity& enemy : Living(AliveEnemyList)) enemy.RemoveEnemy();
    AliveEnemyList.clear();

    const auto& chapters = LevelDataContainer::Instance().ChapterDataList;
    const int chapterIndex = LevelProgressManager::Instance()->CurrentChapterIndex;
    // Chapter 1 takes entry 1 and chapter 4 takes entry 3; the clamp brings chapter 0 to entry 0.
    // The chosen chapter must have at least one level.
    const int wanted = chapterIndex == 1 ? 1 : chapterIndex - 1;
    if (!chapters.empty()) {
        const ChapterData& chapter =
            *chapters[static_cast<size_t>(std::clamp(wanted, 0, static_cast<int>(chapters.size()) - 1))];
        const Ref<TemplateFile> boss = chapter.LevelDataList.back()->GetFinalBossPrefab();
        EnemyEntity* target =
            boss && CanSpawn ? SpawnAt({0, SpawnPosition->WorldPosition().y, 0}, boss, false, 0) : nullptr;
        if (target) {
            target->LeaveRoad();
            target->AnimPlayIdle();
        }
    }
    // Comes after the boss, whose own spawn still needs the flag. From here on streams, grids and
    // single spawns do nothing until it is set again.
    CanSpawn = false;
}

// Hits and deaths

void EnemyManager::OnEnemyTakeDamage(float damage, EnemyEntity& enemy, bool isCritical) {
    if (DPIManager* numbers = DPIManager::Instance())
        numbers->ShowDPI(damage, enemy.WorldPosition() + Vector{0, 0.5f, 0}, isCritical);
}

void EnemyManager::OnEnemyDeath(EnemyEntity& enemy) {
    // Being on the list is what makes a death count: one that was cleared from it before, or dies
    // a second time, pays nothing and brings no entry nearer.
    const bool wasAlive = std::erase(AliveEnemyList, Ref(enemy)) > 0;
    enemy.OnDeathEvent.RemoveEach<&EnemyManager::OnEnemyDeath>(this);
    enemy.OnTakeDamageEvent.RemoveEach<&EnemyManager::OnEnemyTakeDamage>(this);
    if (!wasAlive || !GameManager::IsInState(GameState::Gameplay)) return;

    // Paid before CountKill, which may open the next entry and work out a new rate.
    if (CoinManager* coins = CoinManager::Instance()) coins->FlyCoin(&enemy.Object(), _earningPerEnemyKill, 1, 0, 1);
    OnEnemyDeathEvent.Raise(enemy);
    CountKill();
    Device::Tap(false);
}

// Stands in for the death that will never come. Without it, an entry that waits for a number of
// kills could wait forever. No coins are paid.
void EnemyManager::OnEnemyMissing() {
    if (WaveManager* waves = WaveManager::Instance()) waves->OnEnemyMissing();
    CountKill();
}

// Enough of them bring the next entry, whichever entry they came from.
void EnemyManager::CountKill() {
    // There is no wave until the first StartWave.
    if (!_currentWaveInfo) return;
    ++_currentEnemyKills;
    const std::vector<WaveEnemyInfo>& entries = _currentWaveInfo->EnemyWaveInfoList;
    const size_t next = static_cast<size_t>(_currentEnemyWaveIndex) + 1;
    if (next >= entries.size() || !entries[next].IsDue(_currentEnemyKills, entries[next - 1])) return;
    // Must go up before the call, which reads the index and sets the kills back to zero. Streams
    // of the earlier entry keep running beside the new one.
    ++_currentEnemyWaveIndex;
    StartEnemyWave();
}

// Targets for the towers

EnemyEntity* EnemyManager::GetEnemy(TargetType type) {
    const double now = Time::Game();
    // There is one slot for all types, so asking for Nearest and MaxHP in turn searches every
    // time. A null answer is not kept either, so a new enemy can be found at once.
    if (_cachedEnemy && type == _lastTargetType && now - _lastCacheTime < 0.2) return _cachedEnemy;
    _lastCacheTime = now;
    _lastTargetType = type;
    _cachedEnemy = FindTarget(type);
    return _cachedEnemy;
}

EnemyEntity* EnemyManager::FindTarget(TargetType type) {
    // A member only to reuse its memory; the raw pointers in it are meant for this query alone.
    // Paused targets are left out, which covers enemies still in flight from a thrower.
    _candidates.clear();
    for (EnemyEntity& enemy : Living(AliveEnemyList))
        if (!enemy.HittableTarget->IsPaused() &&
            !(IgnoreInvertedEnemyFromTarget && enemy.HasStatus(StatusEffects::Inverted)))
            _candidates.push_back(&enemy);
    if (_candidates.empty()) return nullptr;

    const auto height = [](const EnemyEntity* enemy) { return enemy->WorldPosition().y; };
    const auto health = [](const EnemyEntity* enemy) { return enemy->HittableTarget->HealthRemaining(); };
    // The cases below rely on a list that isn't empty. Ties go to the one that came first. Only
    // Random checks the alert line; the others may choose an enemy still above it.
    switch (type) {
    case TargetType::None: break;
    case TargetType::First: return _candidates.front();
    case TargetType::Nearest: return *std::ranges::min_element(_candidates, {}, height);
    case TargetType::Farthest: return *std::ranges::max_element(_candidates, {}, height);
    case TargetType::MaxHP: return *std::ranges::max_element(_candidates, {}, health);
    case TargetType::Random: return FindRandomTarget();
    }
    return nullptr;
}

// Of those in range. The first ones of the list are a little more likely.
EnemyEntity* EnemyManager::FindRandomTarget() const {
    // Stays null if all candidates are still above the alert line.
    EnemyEntity* choice = nullptr;
    int count = 0;
    for (EnemyEntity* candidate : _candidates) {
        ++count;
        if (!IsInRange(*candidate)) continue;
        if (!choice || Random::Value() < 1 / static_cast<float>(++count)) choice = candidate;
    }
    return choice;
}

bool EnemyManager::IsInRange(const EnemyEntity& enemy) const {
    // An enemy exactly on the line is not yet in range.
    return enemy.WorldPosition().y < AlertPosition->WorldPosition().y;
}

EnemyEntity* EnemyManager::GetClosestEnemyEntity(Vector from, float ignoreDistance) const {
    EnemyEntity* closest = nullptr;
    float least = 0;
    for (EnemyEntity& enemy : Living(AliveEnemyList)) {
        const float distance = (enemy.WorldPosition() - from).Length();
        // The limit itself is excluded too, so with 0 an enemy standing exactly at the point is
        // passed over. Of two equally near, the earlier one stays.
        if (distance <= ignoreDistance || (closest && distance >= least)) continue;
        closest = &enemy;
        least = distance;
    }
    return closest;
}

// Measures each enemy once and sorts by that number alone; enemies with equal numbers come in no
// fixed order. Paused and hidden ones are included, unlike in FindTarget.
template <class Measure>
std::vector<Ref<EnemyEntity>> EnemyManager::GetInRangeBy(Measure measure) const {
    std::vector<std::pair<float, EnemyEntity*>> inRange;
    for (EnemyEntity& enemy : Living(AliveEnemyList))
        if (IsInRange(enemy)) inRange.emplace_back(measure(enemy.WorldPosition()), &enemy);
    std::ranges::sort(inRange, {}, &std::pair<float, EnemyEntity*>::first);
    std::vector<Ref<EnemyEntity>> sorted;
    for (const auto& [key, enemy] : inRange) sorted.emplace_back(enemy);
    return sorted;
}

std::vector<Ref<EnemyEntity>> EnemyManager::GetEnemiesSortedByDistance() const {
    return GetInRangeBy([](Vector place) { return place.y; });
}
std::vector<Ref<EnemyEntity>> EnemyManager::GetClosestEnemiesFromPoint(Vector point) const {
    // The squared length gives the same order as the length and saves the root.
    return GetInRangeBy([point](Vector place) { return (place - point).SquaredLength(); });
}
