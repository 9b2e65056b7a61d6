#include "config/tables/ShopTables.h"
#include "config/tables/ChestTables.h"
#include "render/Sprite.h"

void ActivityConfig::Describe(Description& row) {
    Cells<&ActivityConfig::Id, &ActivityConfig::ActivityType, &ActivityConfig::ActivityId, &ActivityConfig::StartTime,
          &ActivityConfig::EndTime, &ActivityConfig::Des>(row);
}

void BattlePassConfig::Describe(Description& row) {
    Cells<&BattlePassConfig::Id, &BattlePassConfig::SeasonViewId, &BattlePassConfig::Banner>(row);
}

void BattlePassLevelConfig::Describe(Description& row) {
    Cells<&BattlePassLevelConfig::Id, &BattlePassLevelConfig::Level, &BattlePassLevelConfig::SeasonId,
          &BattlePassLevelConfig::ExpRequired, &BattlePassLevelConfig::FreeReward, &BattlePassLevelConfig::Paid1Reward,
          &BattlePassLevelConfig::Paid2Reward, &BattlePassLevelConfig::EffectRequired>(row);
}

void BattlePassConst::Describe(Description& keys) {
    Cells<&BattlePassConst::ChapterWinExp, &BattlePassConst::DefaultId, &BattlePassConst::DefaultTimes,
          &BattlePassConst::ExtraReward, &BattlePassConst::ExtraTotal, &BattlePassConst::UnlockChapter,
          &BattlePassConst::UnlockLevelDiamond>(keys);
}

void ShopDailyOfferConfig::Describe(Description& row) {
    Cells<&ShopDailyOfferConfig::Id, &ShopDailyOfferConfig::Desc, &ShopDailyOfferConfig::ChapterIndex,
          &ShopDailyOfferConfig::Parity, &ShopDailyOfferConfig::RewardType, &ShopDailyOfferConfig::Num,
          &ShopDailyOfferConfig::Price, &ShopDailyOfferConfig::Show, &ShopDailyOfferConfig::Weight>(row);
}

void DailyOfferConst::Describe(Description& keys) {
    Cells<&DailyOfferConst::ActiveChapter, &DailyOfferConst::CoinMax, &DailyOfferConst::CoinMin,
          &DailyOfferConst::GemMax, &DailyOfferConst::GemMin, &DailyOfferConst::IsOld,
          &DailyOfferConst::OfferResetTimeSeconds, &DailyOfferConst::PriceInfos, &DailyOfferConst::RefreshTimes,
          &DailyOfferConst::ShowCount>(keys);
}

void PackageConfig::Describe(Description& row) {
    Cells<&PackageConfig::Id, &PackageConfig::Des, &PackageConfig::RefId, &PackageConfig::PackageType,
          &PackageConfig::PackageTypeParam, &PackageConfig::PackageReward, &PackageConfig::PackageTriggers,
          &PackageConfig::PackageTriggerType, &PackageConfig::Priority, &PackageConfig::TimeDecay,
          &PackageConfig::ChainId, &PackageConfig::NextId, &PackageConfig::WhetherInstantlyPop,
          &PackageConfig::TriggerCd, &PackageConfig::LifeTime, &PackageConfig::LimitType, &PackageConfig::LimitCount,
          &PackageConfig::DisplayType, &PackageConfig::DisplayParam2, &PackageConfig::DiscountedPrice,
          &PackageConfig::Discount, &PackageConfig::PackageName, &PackageConfig::PackageDes,
          &PackageConfig::PackageIcon, &PackageConfig::PackageIconEffect, &PackageConfig::PackageIconBg,
          &PackageConfig::PackageBoxPrefab, &PackageConfig::PackageItemPrefab, &PackageConfig::PackageBanner,
          &PackageConfig::PackageNameBg, &PackageConfig::PackageBg>(row);
}

void PackageBlundleConfig::Describe(Description& row) {
    Cells<&PackageBlundleConfig::Id, &PackageBlundleConfig::Des, &PackageBlundleConfig::RefId,
          &PackageBlundleConfig::PackageReward, &PackageBlundleConfig::BlundleWhether, &PackageBlundleConfig::GroupId,
          &PackageBlundleConfig::Discount>(row);
}

void PackageTriggerConfig::Describe(Description& row) {
    Cells<&PackageTriggerConfig::Id, &PackageTriggerConfig::TriggerType, &PackageTriggerConfig::TriggerParam,
          &PackageTriggerConfig::Note>(row);
}

void PackageConst::Describe(Description& keys) {
    Cells<&PackageConst::MaxPackgeIcon, &PackageConst::MaxPackgeLoginPush, &PackageConst::MaxPackgeTriggerPush,
          &PackageConst::PackageUnlock>(keys);
}
