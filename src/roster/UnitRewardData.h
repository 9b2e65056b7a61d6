#pragma once
#include "base/Ref.h"

class UnitData;

// Cards of one kind of unit that the player has won.
struct UnitRewardData {
    Ref<UnitData> unitData;
    int amount = 0;
};
