#pragma once
#include "base/Dictionary.h"
#include "toolkit/Singletons.h"

// What one kind of unit has done in this run.
struct TowerDamageData {
    int TowerKeyId = 0;  // its configuration id
    float Damage = 0;
    float DamageProportion = 0;  // its share of all damage, 0 to 1
};

// The damage of this run by unit kind.
class TotalDamageCalculator : public SingletonNonpersistent<TotalDamageCalculator> {
public:
    static void AddDamage(int towerKeyId, float damage);  // -1 is nobody
    float TotalDamageDealt() const;
    const std::map<int, TowerDamageData>& TowerDamageDictionary() const { return _towerDamageDictionary; }
    const TowerDamageData* GetTowerDamageData(int towerId) const;
    void CalculateDamageProportions();
    Dictionary<int, float> TakeWaveDamage() { return std::exchange(_waveDamage, {}); }  // since it was last taken

private:
    std::map<int, TowerDamageData> _towerDamageDictionary;
    Dictionary<int, float> _waveDamage;
};
