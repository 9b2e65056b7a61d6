#include "config/tables/ChestTables.h"

void BoxConfig::Describe(Description& row) {
    row.Fields<&BoxConfig::Id, &BoxConfig::NameDes, &BoxConfig::CardPool, &BoxConfig::OtherReward, &BoxConfig::Skin,
               &BoxConfig::Name, &BoxConfig::BoxIcon, &BoxConfig::OpenIcon, &BoxConfig::BoxIconS>();
}

void ChapteBoxConfig::Describe(Description& row) {
    row.Fields<&ChapteBoxConfig::Id, &ChapteBoxConfig::Des, &ChapteBoxConfig::Icon, &ChapteBoxConfig::Rarity,
               &ChapteBoxConfig::RarityWeight, &ChapteBoxConfig::RewardList, &ChapteBoxConfig::ExpCount>();
}

void ChapterBoxRewardConfig::Describe(Description& row) {
    row.Fields<&ChapterBoxRewardConfig::Id, &ChapterBoxRewardConfig::BaseCardList, &ChapterBoxRewardConfig::ChanceCards,
               &ChapterBoxRewardConfig::RewardList>();
}

void ChestConfig::Describe(Description& row) {
    row.Fields<&ChestConfig::Id, &ChestConfig::Des, &ChestConfig::GetCardNum, &ChestConfig::CardNum,
               &ChestConfig::PoolID, &ChestConfig::PriceType, &ChestConfig::Price>();
}

void ChestPityConfig::Describe(::Description& row) {
    row.Fields<&ChestPityConfig::Id, &ChestPityConfig::PriceType, &ChestPityConfig::Price,
               &ChestPityConfig::BaseCardList, &ChestPityConfig::ChanceCards, &ChestPityConfig::SaveCount,
               &ChestPityConfig::GuaranteedCards, &ChestPityConfig::PoolId, &ChestPityConfig::Description>();
}

void ChestpoolConfig::Describe(Description& row) {
    row.Fields<&ChestpoolConfig::Id, &ChestpoolConfig::Des, &ChestpoolConfig::Pool, &ChestpoolConfig::EquipRatio>();
}

void ItemConfig::Describe(Description& row) {
    row.Fields<&ItemConfig::Id, &ItemConfig::Name, &ItemConfig::Des, &ItemConfig::Icon, &ItemConfig::UniqueId>();
}

void ChapterBoxConst::Describe(Description& keys) {
    keys.Fields<&ChapterBoxConst::BoxLevelTimes, &ChapterBoxConst::ExpOrbOpen>();
}

void ChestPityConst::Describe(Description& keys) { keys.Fields<&ChestPityConst::UnlockChapter>(); }
