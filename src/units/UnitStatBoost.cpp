#include "units/UnitStatBoost.h"

void UnitStatBoost::AddStat(const UniqueKey& stat, float value) {
    if (float* boost = _boosts.Find(stat.UniqueId())) *boost = std::max(0.0f, *boost + value);
    else _boosts[stat.UniqueId()] = value;
}

void UnitStatBoost::UpdateStat(const UniqueKey& stat, float value) {
    if (float* boost = _boosts.Find(stat.UniqueId())) *boost = std::max(0.0f, value);
    else _boosts[stat.UniqueId()] = value;
}

void UnitStatBoost::DeductStat(const UniqueKey& stat, float value) {
    if (float* boost = _boosts.Find(stat.UniqueId())) *boost = std::max(0.0f, *boost - value);
}

float UnitStatBoost::GetStatValue(const UniqueKey& stat) const {
    const float* boost = _boosts.Find(stat.UniqueId());
    return boost ? *boost : 0;
}
