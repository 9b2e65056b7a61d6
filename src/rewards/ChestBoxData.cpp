#include "rewards/ChestBoxData.h"
#include "assets/Template.h"
#include "toolkit/Counters.h"

void ChestBoxData::Describe(Description& chest) {
    chest.Fields<&ChestBoxData::type, &ChestBoxData::chestBoxName, &ChestBoxData::modelTemplate, &ChestBoxData::count,
                 &ChestBoxData::openAnimation, &ChestBoxData::rarityTypesForName, &ChestBoxData::rarityChanceData,
                 &ChestBoxData::specialRewardCountLimit, &ChestBoxData::specialRewardCount,
                 &ChestBoxData::specialCardType, &ChestBoxData::sGradeSuppliesCountLimit,
                 &ChestBoxData::sGradeSuppliesCount, &ChestBoxData::sGradeSuppliesCardType>();
}

static void Rearm(Save<int>& countdown, int limit) {
    countdown.DefaultValue = limit;
    if (const int left = countdown.Value(); left <= 0) countdown.SetValue(limit + left);
}

static void CountDown(Save<int>& countdown, int cards) { countdown.SetValue(SaturatedSum(countdown.Value(), -cards)); }

void ChestBoxData::SetupSpecialReward() {
    Rearm(specialRewardCount, specialRewardCountLimit);
    if (SGradeSupplies()) Rearm(sGradeSuppliesCount, sGradeSuppliesCountLimit);
}

void ChestBoxData::UpdateSpecialReward(int amount) {
    CountDown(specialRewardCount, amount);
    if (SGradeSupplies()) CountDown(sGradeSuppliesCount, amount);
}

std::vector<RarityType> ChestBoxData::CountOpening(int amount) {
    SetupSpecialReward();
    UpdateSpecialReward(amount);
    std::vector<RarityType> due;
    if (IsSpecialReward()) due.push_back(specialCardType);
    if (SGradeSupplies() && IsSGradeSupplies()) due.push_back(sGradeSuppliesCardType);
    SetupSpecialReward();
    return due;
}
