#include "battle/run/RunRecords.h"
#include "base/Random.h"
#include "battle/CoinManager.h"
#include "battle/run/TotalDamageCalculator.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "roster/ArtifactManager.h"
#include "roster/UnitDataManager.h"
#include "save/documents/CloudStatsData.h"
#include "skills/SuperChestManager.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void RunRecords::OnWake() {
    EnemyManager::GotHit.Add<&RunRecords::OnEnemyGotHit>(this);
    EnemyManager::Died.Add<&RunRecords::OnEnemyDied>(this);
}

void RunRecords::KeepCounts(RunRecord& run) {
    run.Fields<&CloudStatsData::GameCache::Counts>(CloudStatsData::CurrentGameCache());
}

static void AddToStats(const UnitCommon& tower, UnitStatType type, float value) {
    if (const auto* units = UnitDataManager::Instance())
        CloudStatsData::AddStatIntGame(units->GetStatEnmuByConfigIdAndStatType(tower.UnitData->ConfigId, type), value);
}

static void DropCoin(const EnemyEntity& enemy) {
    const int chance = ArtifactManager::Instance().GetArtifactValue(Artifacts::CriticalCoin);  // percent
    CoinManager* coins = CoinManager::Instance();
    if (coins && 100 * Random::Value() <= static_cast<float>(chance)) coins->FlyCoin(&enemy.Object(), 1, 1, 20, 1);
}

void RunRecords::OnEnemyGotHit(EnemyEntity& enemy) {
    const HitData& hit = enemy.LastHit();
    if (hit.damageType == DamageType::Critical) DropCoin(enemy);
    CloudStatsData::AddStatIntGame(StatEnum::AllHeroDamage, hit.damage);
    if (!hit.damagerUnit) return;
    TotalDamageCalculator::AddDamage(hit.damagerUnit->UnitData->ConfigId, hit.damage);
    AddToStats(*hit.damagerUnit, UnitStatType::Damage, hit.damage);
}

void RunRecords::OnEnemyDied(EnemyEntity& enemy) {
    CloudStatsData::AddStatIntGame(enemy.IsBoss() ? StatEnum::BossKillCount : StatEnum::MonsterKillCount, 1);
    if (const UnitCommon* tower = enemy.LastHit().damagerUnit) {
        AddToStats(*tower, UnitStatType::Kill, 1);
        CloudStatsData::AddStatIntGame(StatEnum::AllHeroKill, 1);
    }
    SuperChestManager::Instance().CheckSpawnSuperChest(enemy.EnemyConfigID);
}
