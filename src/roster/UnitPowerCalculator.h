#pragma once
#include "core/Singletons.h"
#include <limits>

// How strong the player's deck is. It isn't measured yet, so no stage takes it for too weak.
class UnitPowerCalculator : public Singleton<UnitPowerCalculator> {
public:
    void CalculateCurrentPower() {}
    float currentPower = std::numeric_limits<float>::max();
};
