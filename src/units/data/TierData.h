#pragma once
#include "render/Sprite.h"

// What the merge levels 1 to 5 mean: the first entry of each list belongs to level 1.
class TierData : public Asset {
public:
    static void Describe(Description& data);
    float DamageMultiplier(int level) const { return TierDamageMultiplier.at(static_cast<size_t>(level) - 1); }
    Colour ColourOf(int level) const;  // of a higher level than there are: the last one

    std::vector<float> TierDamageMultiplier;
    std::vector<Colour> TierColors;
    std::vector<Ref<Sprite>> TierPlates, TierTails;  // the body of a tower, and what grows from it
};
