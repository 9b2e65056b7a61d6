/*
 * Shares an amount of cards among rarities by percentage weights. Parse reads the weights from
 * text; the member forms of GetChanceInfos settle which weights and which amount count, and the
 * static form does the rounding. The counts come back in a new list, and the object stays as it
 * was.
 */
#include "config/RarityChanceData.h"
#include "base/Numbers.h"
#include "config/Cells.h"

void RarityChanceInfo::Describe(Description& info) {
    info.Fields<&RarityChanceInfo::rarityType, &RarityChanceInfo::value>();
}
void RarityChanceData::Describe(Description& data) {
    data.Fields<&RarityChanceData::totalAmount, &RarityChanceData::chanceInfos, &RarityChanceData::resultInfos>();
}

RarityChanceInfo RarityChanceInfo::Parse(std::string_view text) {
    const Entry parts(text, 2, 2);
    return {parts.As<RarityType>(0), parts.Int(1)};
}

RarityChanceData RarityChanceData::Parse(std::string_view text) {
    RarityChanceData data;
    // A new object already holds the five default weights; without this the parsed ones would be
    // added behind them.
    data.chanceInfos.clear();
    for (const std::string_view info : Split(text, '|')) data.chanceInfos.push_back(RarityChanceInfo::Parse(info));
    return data;
}

const RarityChanceInfo* RarityChanceData::GetChanceInfo(RarityType rarity) const {
    const auto found = std::ranges::find(chanceInfos, rarity, &RarityChanceInfo::rarityType);
    return found == chanceInfos.end() ? nullptr : &*found;
}

static int Rounded(float value) { return static_cast<int>(RoundHalfEven(value)); }

// Ten cards by the default weights give 5, 2, 2, 1 and 1: 2.5 goes to the even 2, and 0.2 is
// lifted to 1. That makes 11, so missing ends at -1 and nothing is taken back.
std::vector<RarityChanceInfo> RarityChanceData::GetChanceInfos(const std::vector<RarityChanceInfo>& chanceInfoList,
                                                               int amount) {
    std::vector<RarityChanceInfo> counts;
    int missing = amount;
    for (const RarityChanceInfo& info : chanceInfoList) {
        counts.push_back({info.rarityType, std::max(1, Rounded(info.FloatValue() * static_cast<float>(amount)))});
        missing -= counts.back().value;
    }
    if (missing > 0 && !counts.empty()) counts[0].value += missing;
    return counts;
}

std::vector<RarityChanceInfo> RarityChanceData::GetChanceInfos(int amount) const {
    return GetChanceInfos(chanceInfos, amount > 0 ? amount : totalAmount);
}

// The chosen weights are first scaled to 100: 25 and 15 become 62 and 38, so ten cards split into
// 6 and 4. A rarity without a weight is skipped.
std::vector<RarityChanceInfo> RarityChanceData::GetChanceInfos(const std::vector<RarityType>& requiredRarityTypes,
                                                               int amount) const {
    int sum = 0;
    for (const RarityType rarity : requiredRarityTypes)
        if (const RarityChanceInfo* info = GetChanceInfo(rarity)) sum += info->value;

    std::vector<RarityChanceInfo> shares;
    for (const RarityType rarity : requiredRarityTypes)
        if (const RarityChanceInfo* info = GetChanceInfo(rarity))
            shares.push_back(
                {rarity, sum > 0 ? Rounded(static_cast<float>(info->value) / static_cast<float>(sum) * 100) : 0});
    return GetChanceInfos(shares, amount > 0 ? amount : totalAmount);
}
