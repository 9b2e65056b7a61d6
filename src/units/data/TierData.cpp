#include "units/data/TierData.h"

void TierData::Describe(Description& data) {
    data.Fields<&TierData::TierDamageMultiplier, &TierData::TierColors, &TierData::TierPlates, &TierData::TierTails>();
}

Colour TierData::ColourOf(int level) const {
    return TierColors.at(std::min(static_cast<size_t>(level), TierColors.size()) - 1);
}
