/*
 * Copies health, height and list position of the living enemies into a flat array, picks one entry
 * by target type and goes back to the enemy through its position. GetEnemy does all of this afresh
 * per call and logs the time it took.
 */
#include "combat/enemies/FindEnemyManager.h"
#include "combat/Damagable.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include <chrono>

void FindEnemyManager::OnStart() { _enemyManager = Get<EnemyManager>(); }

void FindEnemyManager::UpdateEnemyDataArray() {
    _enemyDataArray.clear();
    const auto& enemies = _enemyManager->AliveEnemyList;
    // Empty entries are skipped, so a place in the array may differ from the place in the list;
    // hence the stored index.
    for (size_t i = 0; i < enemies.size(); ++i)
        if (const EnemyEntity* enemy = enemies[i])
            _enemyDataArray.push_back({enemy->Damagable->Health, enemy->WorldPosition().y, static_cast<int>(i)});
}

int FindEnemyManager::FindIndex(TargetType type, uint32_t randomSeed) const {
    const std::vector<EnemyData>& enemies = _enemyDataArray;
    if (enemies.empty()) return -1;
    switch (type) {
    case TargetType::None: break;
    case TargetType::First: return enemies.front().EnemyIndex;
    // Nearest means the lowest y. Among equals the first in the list wins, here and in the two
    // cases below.
    case TargetType::Nearest: return std::ranges::min_element(enemies, {}, &EnemyData::YPosition)->EnemyIndex;
    case TargetType::Farthest: return std::ranges::max_element(enemies, {}, &EnemyData::YPosition)->EnemyIndex;
    case TargetType::MaxHP: return std::ranges::max_element(enemies, {}, &EnemyData::Health)->EnemyIndex;
    case TargetType::Random:
        // Xorshift mixes the clock's bits, as seeds taken shortly after each other are much alike.
        randomSeed ^= randomSeed << 13;
        randomSeed ^= randomSeed >> 17;
        randomSeed ^= randomSeed << 5;
        // Scales 32 random bits to the array without a division: with 10 enemies and 2147483648,
        // half the range, it gives 5. The product needs a 64-bit size_t.
        return enemies[enemies.size() * randomSeed >> 32].EnemyIndex;
    }
    return -1;
}

EnemyEntity* FindEnemyManager::GetEnemy(TargetType type) {
    using namespace std::chrono;
    const auto start = steady_clock::now();
    UpdateEnemyDataArray();
    const int index = FindIndex(type, static_cast<uint32_t>(start.time_since_epoch().count()));
    // The index holds just as long as the list is unchanged since the refill above. None and an
    // empty list give -1, and so null.
    EnemyEntity* enemy = index < 0 ? nullptr : _enemyManager->AliveEnemyList[static_cast<size_t>(index)].Get();
    Log::Info(enemy ? enemy->Object().name : "",
              " Jobs Execution Time: ", duration<double, std::milli>(steady_clock::now() - start).count(), " ms");
    return enemy;
}

void FindEnemyManager::Test(TargetType type) {
    _enemyManager->GetEnemy(type);
    GetEnemy(type);
}
