#pragma once
#include "base/Ref.h"
#include "config/RarityChanceData.h"
#include "config/ShopResourceType.h"

class BoosterPackData;
class CommanderData;
class Sprite;
class UnitData;

// One reward of an offer, a booster pack or the fund: {"type": "Gems", "amount": 100}.
struct IRewardInfo {
    static void Describe(Description& entry);
    static IRewardInfo Of(const struct ShopRewardInfo& reward);  // the same, as an entry
    Sprite* GetIcon() const;
    bool IsUniCard() const { return type == ShopResourceType::UnitCard; }
    bool IsCommanderCard() const { return type == ShopResourceType::CommanderCard; }
    bool IsRarityChance() const { return type == ShopResourceType::UnitCardRarityChance; }
    bool IsBoosterPack() const { return type == ShopResourceType::BoosterPack; }
    bool IsAmountHide() const;               // there is only ever one of it
    std::vector<IRewardInfo> Drawn() const;  // itself, or the cards that its chances give this time

    ShopResourceType type = ShopResourceType::None;
    int amount = 0;  // of a currency; cards, also those in a chest
    Ref<UnitData> unitData;
    Ref<CommanderData> commanderData;
    Ref<BoosterPackData> boosterPackData;
    RarityChanceData chanceData;  // of cards that are still to be drawn
};
