#include "config/tables/ChestTables.h"
#include "render/Sprite.h"

void BoxConfig::Describe(Description& row) {
    Cells<&BoxConfig::Id, &BoxConfig::NameDes, &BoxConfig::CardPool, &BoxConfig::OtherReward, &BoxConfig::Skin,
          &BoxConfig::Name, &BoxConfig::BoxIcon, &BoxConfig::OpenIcon, &BoxConfig::BoxIconS>(row);
}

void ChapteBoxConfig::Describe(Description& row) {
    Cells<&ChapteBoxConfig::Id, &ChapteBoxConfig::Des, &ChapteBoxConfig::Icon, &ChapteBoxConfig::Rarity,
          &ChapteBoxConfig::RarityWeight, &ChapteBoxConfig::RewardList, &ChapteBoxConfig::ExpCount>(row);
}

void ChapterBoxRewardConfig::Describe(Description& row) {
    Cells<&ChapterBoxRewardConfig::Id, &ChapterBoxRewardConfig::BaseCardList, &ChapterBoxRewardConfig::ChanceCards,
          &ChapterBoxRewardConfig::RewardList>(row);
}

void ChestConfig::Describe(Description& row) {
    Cells<&ChestConfig::Id, &ChestConfig::Des, &ChestConfig::GetCardNum, &ChestConfig::CardNum, &ChestConfig::PoolID,
          &ChestConfig::PriceType, &ChestConfig::Price>(row);
}

void ChestPityConfig::Describe(::Description& row) {
    Cells<&ChestPityConfig::Id, &ChestPityConfig::PriceType, &ChestPityConfig::Price, &ChestPityConfig::BaseCardList,
          &ChestPityConfig::ChanceCards, &ChestPityConfig::SaveCount, &ChestPityConfig::GuaranteedCards,
          &ChestPityConfig::PoolId, &ChestPityConfig::Description>(row);
}

void ChestpoolConfig::Describe(Description& row) {
    Cells<&ChestpoolConfig::Id, &ChestpoolConfig::Des, &ChestpoolConfig::Pool, &ChestpoolConfig::EquipRatio>(row);
}

void ItemConfig::Describe(Description& row) {
    Cells<&ItemConfig::Id, &ItemConfig::Name, &ItemConfig::Des, &ItemConfig::Icon, &ItemConfig::UniqueId>(row);
}

void ChapterBoxConst::Describe(Description& keys) {
    Cells<&ChapterBoxConst::BoxLevelTimes, &ChapterBoxConst::ExpOrbOpen>(keys);
}

void ChestPityConst::Describe(Description& keys) { Cells<&ChestPityConst::UnlockChapter>(keys); }
