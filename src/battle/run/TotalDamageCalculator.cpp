#include "battle/run/TotalDamageCalculator.h"

void TotalDamageCalculator::AddDamage(int towerKeyId, float damage) {
    TotalDamageCalculator* calculator = Instance();
    if (towerKeyId == -1 || !calculator) return;
    TowerDamageData& tower = calculator->_towerDamageDictionary[towerKeyId];
    tower.TowerKeyId = towerKeyId;
    tower.Damage += damage;
    calculator->_waveDamage[towerKeyId] += damage;
}

float TotalDamageCalculator::TotalDamageDealt() const {
    float total = 0;
    for (const auto& [id, tower] : _towerDamageDictionary) total += tower.Damage;
    return total;
}

const TowerDamageData* TotalDamageCalculator::GetTowerDamageData(int towerId) const {
    return _towerDamageDictionary.Find(towerId);
}

void TotalDamageCalculator::CalculateDamageProportions() {
    const float total = TotalDamageDealt();
    for (auto& [id, tower] : _towerDamageDictionary) tower.DamageProportion = total > 0 ? tower.Damage / total : 0;
}
