/*
 * Turns the short reward texts of tables into values and finds the picture for a reward. Each
 * Parse splits its text with Entry, giving the least and the greatest number of parts, and reads
 * them by position. In a general reward the kind comes first because it decides which table the id
 * is checked against and, later, where the picture comes from.
 */
#include "config/RewardCells.h"
#include "config/tables/ChestTables.h"
#include "config/tables/UnitTables.h"
#include "render/Sprite.h"

void RewardItemBase::Describe(Description& reward) {
    reward.Fields<&RewardItemBase::ResourceType, &RewardItemBase::Id, &RewardItemBase::Amount>();
}
void RewardInfo::Describe(Description& reward) {
    reward.Fields<&RewardInfo::ResourceType, &RewardInfo::Amount, &RewardInfo::IsOnlyWinReward>();
}
void ChestUnitReward::Describe(Description& reward) {
    reward.Fields<&ChestUnitReward::Rarity, &ChestUnitReward::Amount, &ChestUnitReward::TypeCount,
                  &ChestUnitReward::Chance>();
}

// The kind of a reward says what its id names.
static int IdIn(const Entry& parts, ResourceType kind) {
    // Reading through RowOf lets the content check report an id that has no row. Ids of other
    // kinds are taken as plain numbers.
    switch (kind) {
    case ResourceType::Unit_Card: return parts.Read<RowOf<HeroConfig>>(1);
    case ResourceType::Commander_Card: return parts.Read<RowOf<CommanderConfig>>(1);
    case ResourceType::Box_Reward: return parts.Read<RowOf<BoxConfig>>(1);
    default: return parts.Int(1);
    }
}

// The amount is always the last part: "5:120" has no id, so Id becomes -1 and 120 is read from
// place 1, while "8:12:3" reads its amount from place 2.
RewardItemBase RewardItemBase::Parse(std::string_view text) {
    const Entry parts(text, 2, 3);
    const bool hasId = parts.Count() > 2;
    const auto kind = parts.As<::ResourceType>(0);
    return {kind, hasId ? IdIn(parts, kind) : -1, parts.Int(hasId ? 2 : 1)};
}

RewardInfo RewardInfo::Parse(std::string_view text) {
    const Entry parts(text, 3, 3);
    return {parts.As<::ResourceType>(0), parts.Int(1), parts.Int(2) == 1};
}

// The chance may be left out: "2:10:3" gives 0 for it.
ChestUnitReward ChestUnitReward::Parse(std::string_view text) {
    const Entry parts(text, 3, 4);
    return {parts.As<RarityType>(0), parts.Int(1), parts.Int(2), parts.Count() > 3 ? parts.Int(3) : 0};
}

template <class Row>
static Sprite* IconOf(int id, AssetName<Sprite> Row::* icon) {
    const auto* table = ConfigManager::GetConfig<ConfigTable<Row>>();
    const Row* row = table ? table->GetRowData(id) : nullptr;
    return row ? (row->*icon).Find() : nullptr;
}

Sprite* RewardItemBase::GetSprite() const {
    switch (ResourceType) {
    case ::ResourceType::None:
    case ::ResourceType::Coin_Silver: return nullptr;
    case ::ResourceType::Unit_Card: return UnitIcon(Id);
    case ::ResourceType::Commander_Card: return CommanderIcon(Id);
    case ::ResourceType::Box_Reward: return IconOf(Id, &BoxConfig::BoxIcon);
    // Id plays no part here: Key_Small looks for row 5 of ItemConfig.
    default: return IconOf(static_cast<int>(ResourceType), &ItemConfig::Icon);
    }
}
