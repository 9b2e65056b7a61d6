#include "roster/UnitUpgrade.h"
#include "rewards/ResourceManager.h"
#include "roster/PlayerLevelManager.h"
#include "save/documents/CloudUnitData.h"
#include "shop/PackageTriggerSystem.h"
#include "units/data/UnitData.h"

static ResourceType UpgradeCurrency(const UnitData& unit) {
    return unit.unitUpgradeInfos.empty() ? ResourceType::Coin_Gold : unit.unitUpgradeInfos.front().resourceType;
}

UnitUpgrade UnitUpgrade::Of(const UnitData& unit) {
    const UnitDataManager& roster = *UnitDataManager::Instance();
    UnitUpgrade upgrade{.isUnlocked = roster.IsUnlocked(unit.ConfigId),
                        .level = roster.GetUnitLevelNo(unit),
                        .cards = roster.GetCardNumber(unit.ConfigId),
                        .currency = UpgradeCurrency(unit)};
    if (!upgrade.isUnlocked) return upgrade;
    const auto cost =
        upgrade.level < PlayerLevelManager::GetMaxUnitLevel() ? roster.GetUnitLevelCost(unit) : std::nullopt;
    upgrade.isAtCap = !cost;
    if (!cost) return upgrade;
    upgrade.cost = *cost;
    upgrade.hasGold = ResourceManager::GetRemainingAmount(upgrade.currency) >= cost->gold;
    upgrade.playerExp = CloudUnitData::GetPlayerLevelExpByUnitUpgrade(upgrade.level, unit.rarityType);
    return upgrade;
}

float UnitUpgrade::CardShare() const {
    if (!isUnlocked) return 0;
    return HasCards() ? 1 : static_cast<float>(cards) / static_cast<float>(cost.cards);
}

static UnitUpgrade::Bought BuyLevels(UnitData& unit, int mostLevels) {
    UnitDataManager& roster = *UnitDataManager::Instance();
    const UnitUpgrade first = UnitUpgrade::Of(unit);
    if (!first.IsReady()) return {};

    const int balance = ResourceManager::GetRemainingAmount(first.currency);
    const int cap = PlayerLevelManager::GetMaxUnitLevel();
    UnitLevelCost total;
    UnitUpgrade::Bought bought;
    for (int level = first.level; level < cap && bought.levels < mostLevels; ++level) {
        const auto cost = UnitDataManager::GetUnitLevelCost(level, unit.rarityType);
        if (!cost || cost->gold > balance - total.gold || cost->cards > first.cards - total.cards) break;
        total.gold += cost->gold;
        total.cards += cost->cards;
        ++bought.levels;
        bought.playerExp += CloudUnitData::GetPlayerLevelExpByUnitUpgrade(level, unit.rarityType);
    }

    ResourceManager::SubtractResource(first.currency, total.gold, Transaction::PlacementType::unit_upgrade);
    roster.SubtractUnitCard(unit, total.cards);
    for (int i = 0; i < bought.levels; ++i) roster.UpgradeUnitCard(unit);
    return bought;
}

UnitUpgrade::Bought UnitUpgrade::BuyOne(UnitData& unit) {
    if (const UnitUpgrade upgrade = Of(unit); upgrade.IsForSale() && !upgrade.hasGold)
        PackageTriggerSystem::Instance().OnResourceShortage(upgrade.currency);
    return BuyLevels(unit, 1);
}

UnitUpgrade::Bought UnitUpgrade::BuyAll(UnitData& unit) { return BuyLevels(unit, std::numeric_limits<int>::max()); }
