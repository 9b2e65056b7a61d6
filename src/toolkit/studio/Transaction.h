#pragma once
#include "base/Node.h"
#include <optional>

// What analytics learns of one change of a currency. The names are sent as they stand.
namespace Transaction {

enum class ItemType { soft_currency, hard_currency, consumable, persistent, other, unknown };
enum class TransactionType { In, Out };
enum class ItemNameType { none, coin, gem, chest_box, commander_card, new_ball, key_small, key_large };
enum class CurrencyUsedType { none, iap, coin, gem, key_small, key_large, in_game_currency };

// Where it was earned or spent.
enum class PlacementType {
    none,
    shop,
    free_chest,
    game_end_reward,
    artifact_game_end_reward,
    game_end_reward_rv,
    purchase_new_ball,
    unit_upgrade,
    shop_normal_chest,
    shop_epic_chest,
    revive,
    commander_purchase,
    commander_upgrade,
    place_using_gem,
    shop_daily_offer,
    shop_buy_coin,
    shop_buy_gem,
    shop_buy_commander_card,
    fund_basic,
    fund_advance,
    fund_premium,
    shop_special_coin_rv,
    chapter_pack_3,
    chapter_pack_4,
    chapter_pack_5,
    chapter_pack_6,
    chapter_pack_7,
    chapter_pack_8,
    chapter_pack_9,
    chapter_pack_10,
    in_game_gems_pack,
    starter_pack,
    vip_pack,
    x2_speed,
    offline_reward,
    artifact_levelup,
    task,
    daily_login,
    battle_pass,
    battle_pass_level_up,
    no_ad_gift,
    no_ad_gift_in_shop,
    unit_level_change,
    shop_package,
    newbie_seven_day,
    chapter_box,
};

struct TransactionInfo {
    ItemNameType itemName = ItemNameType::none;
    ItemType itemType = ItemType::unknown;
    double nbUnits = 0;
    TransactionType transactionType = TransactionType::In;
    std::string level, stage;
    std::optional<double> unitCost;
    CurrencyUsedType currencyUsed = CurrencyUsedType::none;
    std::optional<double> balance;
    PlacementType placement = PlacementType::none;
    std::string subPlacement, placementId;
    Node eventContextProperties;
};

}
