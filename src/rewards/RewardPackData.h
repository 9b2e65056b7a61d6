#pragma once
#include "assets/Content.h"
#include "rewards/IRewardInfo.h"

// What an offer or a booster pack holds.
class RewardPackData : public Asset {
public:
    static void Describe(Description& pack);
    std::vector<IRewardInfo> GetRewardInfos() const;  // with cards of chance drawn, anew at each call

    std::vector<IRewardInfo> rewardInfos;

private:
    void OnLoad() override;
};

enum class BoosterPackType { None, Free, Blue, Orange, Red };

// A sealed pack of rewards, which the player tears open.
class BoosterPackData : public Asset {
public:
    static void Describe(Description& pack);

    BoosterPackType type = BoosterPackType::None;
    Ref<RewardPackData> rewardData;
    float priceInGem = 0;
    Ref<Sprite> icon;
};
