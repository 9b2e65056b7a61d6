#pragma once
#include "core/Singletons.h"

class UnitData;

// One figure for how strong a unit is, and the deck. Stages name the figure that they ask for.
class UnitPowerCalculator : public Singleton<UnitPowerCalculator> {
public:
    static float GetUnitPower(const UnitData& unit);             // at the player's level of it
    static float GetUnitPower(const UnitData& unit, int level);  // with the abilities that it has now

    void CalculateCurrentPower();
    float GetCurrentPower() const { return _currentPower; }  // of the deck, when it was last calculated

private:
    float _currentPower = 0;
};
