#include "battle/board/BallConfig.h"
#include "battle/board/Cell.h"
#include "config/SharedAsset.h"
#include "skills/RunValues.h"

void ExtraBallResource::Describe(Description& track) {
    track.Fields<&ExtraBallResource::ballResourceType, &ExtraBallResource::ballResourceAmount>();
}

void BallConfig::Describe(Description& config) {
    config.Fields<&BallConfig::MaxBallCount, &BallConfig::DefaultSpeed, &BallConfig::MaxSpeed,
                  &BallConfig::BounceSpeedMultiplierList, &BallConfig::BounceFillValueList,
                  &BallConfig::extraBallResources>();
}

BallConfig& BallConfig::Instance() { return SharedAsset<BallConfig>("battle/BallConfig"); }

static float NearestEntry(const std::vector<float>& list, int index) {
    return list[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(list.size()) - 1))];
}
float BallConfig::GetSpeedMultiplier(int bounceValue) const {
    return NearestEntry(BounceSpeedMultiplierList, bounceValue);
}
float BallConfig::GetFillValue(int bounceValue) const { return NearestEntry(BounceFillValueList, bounceValue); }

float BallConfig::SpeedIn(const Cell& cell, int bounceValue) const {
    return (DefaultSpeed * cell.Speed + RunValues::Current().BallExtraSpeed) * GetSpeedMultiplier(bounceValue);
}
