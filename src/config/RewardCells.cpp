#include "config/RewardCells.h"
#include "config/Cells.h"

void RewardItemBase::Describe(Description& reward) { reward.Fields<&RewardItemBase::ResourceType, &RewardItemBase::Id, &RewardItemBase::Amount>(); }
void RewardInfo::Describe(Description& reward) { reward.Fields<&RewardInfo::ResourceType, &RewardInfo::Amount, &RewardInfo::IsOnlyWinReward>(); }
void ChestUnitReward::Describe(Description& reward) {
    reward.Fields<&ChestUnitReward::Rarity, &ChestUnitReward::Amount, &ChestUnitReward::TypeCount, &ChestUnitReward::Chance>();
}

RewardItemBase RewardItemBase::Parse(std::string_view text) {
    const Entry parts(text, 2, 3);
    const bool hasId = parts.Count() > 2;
    return {parts.As<::ResourceType>(0), hasId ? parts.Int(1) : -1, parts.Int(hasId ? 2 : 1)};
}

RewardInfo RewardInfo::Parse(std::string_view text) {
    const Entry parts(text, 3, 3);
    return {parts.As<::ResourceType>(0), parts.Int(1), parts.Int(2) == 1};
}

ChestUnitReward ChestUnitReward::Parse(std::string_view text) {
    const Entry parts(text, 3, 4);
    return {parts.As<RarityType>(0), parts.Int(1), parts.Int(2), parts.Count() > 3 ? parts.Int(3) : 0};
}
