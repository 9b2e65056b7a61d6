#pragma once
#include "base/Ref.h"
#include <array>

// What a damage number tells by its colour and size.
enum class DamageKind { Hit, Critical, Frost, Poison };
constexpr size_t DamageKindCount = 4;

// The latest number of each kind over one enemy; his next hits add to it while it is young.
struct DamageSums {
    std::array<Ref<class DamagePointIndicator>, DamageKindCount> latest;
};
