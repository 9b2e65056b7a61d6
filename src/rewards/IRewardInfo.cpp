/*
 * Answers what screens and grants ask of a reward entry: its icon, whether its amount is hidden,
 * and the concrete cards behind an entry of chances.
 */
#include "rewards/IRewardInfo.h"
#include "rewards/RewardPackData.h"
#include "roster/UnitDataManager.h"
#include "shop/ShopData.h"
#include "skills/collection/CommanderData.h"
#include "units/data/UnitData.h"

constexpr int KindsOfChanceCards = 3;  // units that share the cards of one entry, at most

void IRewardInfo::Describe(Description& entry) {
    entry.Fields<&IRewardInfo::type, &IRewardInfo::amount, &IRewardInfo::unitData, &IRewardInfo::commanderData,
                 &IRewardInfo::boosterPackData, &IRewardInfo::chanceData>();
}

IRewardInfo IRewardInfo::Of(const ShopRewardInfo& reward) {
    // The cast leaves commanderData null when the resource is no commander. Pack and chances stay
    // empty, since they aren't taken from the shop reward.
    return {reward.resourceType, reward.Amount(), reward.unitRewardData.unitData,
            dynamic_cast<CommanderData*>(reward.resourceInfo.Get())};
}

bool IRewardInfo::IsAmountHide() const {
    return IsRarityChance() || IsBoosterPack() || type == ShopResourceType::DoubleSpeedBoost;
}

Sprite* IRewardInfo::GetIcon() const {
    // A card or pack whose reference is missing falls through to the general icon of its type.
    if (IsUniCard() && unitData) return unitData->Icon;
    if (IsCommanderCard() && commanderData) return commanderData->NewToken;
    if (IsBoosterPack() && boosterPackData) return boosterPackData->icon;
    return ShopData::Instance().GetResourceIcon(type);
}

std::vector<IRewardInfo> IRewardInfo::Drawn() const {
    // Each call on an entry of chances draws anew, so keep one result for both granting and
    // showing.
    if (!IsRarityChance()) return {*this};
    std::vector<IRewardInfo> entries;
    for (const auto& [unit, cards] :
         UnitDataManager::Instance()->GetUnlockedUnitsByRarity(chanceData, KindsOfChanceCards))
        entries.push_back({ShopResourceType::UnitCard, cards, unit});
    return entries;
}
