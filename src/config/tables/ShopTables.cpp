#include "config/tables/ShopTables.h"

void ActivityConfig::Describe(Description& row) {
    row.Fields<&ActivityConfig::Id, &ActivityConfig::ActivityType, &ActivityConfig::ActivityId,
               &ActivityConfig::StartTime, &ActivityConfig::EndTime, &ActivityConfig::Des>();
}

void BattlePassConfig::Describe(Description& row) {
    row.Fields<&BattlePassConfig::Id, &BattlePassConfig::SeasonViewId, &BattlePassConfig::Banner>();
}

void BattlePassLevelConfig::Describe(Description& row) {
    row.Fields<&BattlePassLevelConfig::Id, &BattlePassLevelConfig::Level, &BattlePassLevelConfig::SeasonId,
               &BattlePassLevelConfig::ExpRequired, &BattlePassLevelConfig::FreeReward,
               &BattlePassLevelConfig::Paid1Reward, &BattlePassLevelConfig::Paid2Reward,
               &BattlePassLevelConfig::EffectRequired>();
}

void BattlePassConst::Describe(Description& keys) {
    keys.Fields<&BattlePassConst::ChapterWinExp, &BattlePassConst::DefaultId, &BattlePassConst::DefaultTimes,
                &BattlePassConst::ExtraReward, &BattlePassConst::ExtraTotal, &BattlePassConst::UnlockChapter,
                &BattlePassConst::UnlockLevelDiamond>();
}

void ShopDailyOfferConfig::Describe(Description& row) {
    row.Fields<&ShopDailyOfferConfig::Id, &ShopDailyOfferConfig::Desc, &ShopDailyOfferConfig::ChapterIndex,
               &ShopDailyOfferConfig::Parity, &ShopDailyOfferConfig::RewardType, &ShopDailyOfferConfig::Num,
               &ShopDailyOfferConfig::Price, &ShopDailyOfferConfig::Show, &ShopDailyOfferConfig::Weight>();
}

void DailyOfferConst::Describe(Description& keys) {
    keys.Fields<&DailyOfferConst::ActiveChapter, &DailyOfferConst::CoinMax, &DailyOfferConst::CoinMin,
                &DailyOfferConst::GemMax, &DailyOfferConst::GemMin, &DailyOfferConst::IsOld,
                &DailyOfferConst::OfferResetTimeSeconds, &DailyOfferConst::PriceInfos, &DailyOfferConst::RefreshTimes,
                &DailyOfferConst::ShowCount>();
}

void PackageConfig::Describe(Description& row) {
    row.Fields<&PackageConfig::Id, &PackageConfig::Des, &PackageConfig::RefId, &PackageConfig::PackageType,
               &PackageConfig::PackageTypeParam, &PackageConfig::PackageReward, &PackageConfig::PackageTriggers,
               &PackageConfig::PackageTriggerType, &PackageConfig::Priority, &PackageConfig::TimeDecay,
               &PackageConfig::ChainId, &PackageConfig::NextId, &PackageConfig::WhetherInstantlyPop,
               &PackageConfig::TriggerCd, &PackageConfig::LifeTime, &PackageConfig::LimitType,
               &PackageConfig::LimitCount, &PackageConfig::DisplayType, &PackageConfig::DisplayParam2,
               &PackageConfig::DiscountedPrice, &PackageConfig::Discount, &PackageConfig::PackageName,
               &PackageConfig::PackageDes, &PackageConfig::PackageIcon, &PackageConfig::PackageIconEffect,
               &PackageConfig::PackageIconBg, &PackageConfig::PackageBoxPrefab, &PackageConfig::PackageItemPrefab,
               &PackageConfig::PackageBanner, &PackageConfig::PackageNameBg, &PackageConfig::PackageBg>();
}

void PackageBlundleConfig::Describe(Description& row) {
    row.Fields<&PackageBlundleConfig::Id, &PackageBlundleConfig::Des, &PackageBlundleConfig::RefId,
               &PackageBlundleConfig::PackageReward, &PackageBlundleConfig::BlundleWhether,
               &PackageBlundleConfig::GroupId, &PackageBlundleConfig::Discount>();
}

void PackageTriggerConfig::Describe(Description& row) {
    row.Fields<&PackageTriggerConfig::Id, &PackageTriggerConfig::TriggerType, &PackageTriggerConfig::TriggerParam,
               &PackageTriggerConfig::Note>();
}

void PackageConst::Describe(Description& keys) {
    keys.Fields<&PackageConst::MaxPackgeIcon, &PackageConst::MaxPackgeLoginPush, &PackageConst::MaxPackgeTriggerPush,
                &PackageConst::PackageUnlock>();
}
