#pragma once
#include "base/Dictionary.h"
#include "battle/run/KeptInRun.h"
#include "toolkit/Singletons.h"

// What one kind of unit has done in this run.
struct TowerDamageData {
    static void Describe(Description& data) { data.Fields<&TowerDamageData::TowerKeyId, &TowerDamageData::Damage>(); }
    int TowerKeyId = 0;  // its configuration id
    float Damage = 0;
    float DamageProportion = 0;  // its share of all damage, 0 to 1
};

// The damage of this run by unit kind.
class TotalDamageCalculator : public SingletonNonpersistent<TotalDamageCalculator>, public KeptInRun {
public:
    void Keep(RunRecord& run) override { run.Fields<&TotalDamageCalculator::_towerDamageDictionary>(*this); }
    static void AddDamage(int towerKeyId, float damage);  // -1 is nobody
    float TotalDamageDealt() const;
    const Dictionary<int, TowerDamageData>& TowerDamageDictionary() const { return _towerDamageDictionary; }
    const TowerDamageData* GetTowerDamageData(int towerId) const;
    void CalculateDamageProportions();
    Dictionary<int, float> TakeWaveDamage() { return std::exchange(_waveDamage, {}); }  // since it was last taken

private:
    Dictionary<int, TowerDamageData> _towerDamageDictionary;
    Dictionary<int, float> _waveDamage;
};
