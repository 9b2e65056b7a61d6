#pragma once
#include "toolkit/UniqueKey.h"

// What neighbours, abilities and commanders add to one unit's values during a run.
class UnitStatBoost : public Component {
public:
    void AddStat(const UniqueKey& stat, float value);
    void UpdateStat(const UniqueKey& stat, float value);  // replaces what is there
    void DeductStat(const UniqueKey& stat, float value);
    float GetStatValue(const UniqueKey& stat) const;

private:
    Dictionary<int, float> _boosts;  // by the key's number; never pushed below 0
};
