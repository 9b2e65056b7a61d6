#pragma once
#include "assets/Content.h"
#include "config/RewardCells.h"

// What another ball costs, in one kind of money.
struct ExtraBallResource {
    static void Describe(Description& track);
    ::ResourceType ballResourceType = ::ResourceType::None;
    std::vector<int> ballResourceAmount;  // of the first, the second...; later ones cost as much as the last
};

// How fast balls run and how much they fill. One file for the board, its cells, its balls and the shop.
class BallConfig : public Asset {
public:
    static void Describe(Description& config);
    static BallConfig& Instance();

    // Units a second; without limits, a launch or a boost.
    float SpeedIn(const class Cell& cell, int bounceValue) const;
    float GetSpeedMultiplier(int bounceValue) const;  // the nearest entry stands in for one that isn't there
    float GetFillValue(int bounceValue) const;
    int TopBounceValue() const { return static_cast<int>(BounceFillValueList.size()) - 1; }
    float PipeSpeed() const { return 0.3f * MaxSpeed; }  // the speed factor of the ring and the entry pipe

    int MaxBallCount = 5;                   // that can be bought
    float DefaultSpeed = 2, MaxSpeed = 10;  // units a second; the first is also an ordinary cell's speed factor
    std::vector<float> BounceSpeedMultiplierList{1};  // both by bounce value, equally long
    std::vector<float> BounceFillValueList{1};
    std::vector<ExtraBallResource> extraBallResources;
};
