#pragma once
#include "core/Singletons.h"

// How strong the player's deck is. It isn't measured yet.
class UnitPowerCalculator : public Singleton<UnitPowerCalculator> {
public:
    void CalculateCurrentPower() {}
    float currentPower = 0;
};
