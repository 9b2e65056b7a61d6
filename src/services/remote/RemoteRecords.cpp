#include "services/remote/RemoteRecords.h"
#include "battle/board/BallConfig.h"
#include "battle/campaign/BaseHPDataManager.h"
#include "battle/shop/InGameShopConfig.h"
#include "config/MasterConfig.h"
#include "config/level/LevelDataContainer.h"
#include "lobby/FeatureUnlockConditionData.h"
#include "offline/OfflineSystemData.h"
#include "services/AdInterstitialConfig.h"
#include "shop/FundManager.h"
#include "shop/ShopData.h"
#include "skills/SkillSet.h"
#include "skills/collection/CommanderSet.h"
#include "units/data/TierData.h"

namespace {
struct RemoteWinReward {
    static void Describe(Description& record) {
        record.Fields<&RemoteWinReward::Coin_Gold, &RemoteWinReward::Gem_Purple, &RemoteWinReward::Key_Small,
                      &RemoteWinReward::Key_Large, &RemoteWinReward::Card_Count>();
    }
    int Coin_Gold = 0;
    int Gem_Purple = 0;
    int Key_Small = 0;
    int Key_Large = 0;
    int Card_Count = 0;
};

struct RemoteAPSPower {
    static void Describe(Description& record) {
        record.Fields<&RemoteAPSPower::AttemptCount, &RemoteAPSPower::RequiredPower>();
    }
    int AttemptCount = 0;
    float RequiredPower = 0;
};

struct RemoteMisc {
    static void Describe(Description& record) {
        record.Fields<&RemoteMisc::WallHealth, &RemoteMisc::TowerPriceIncreasePercent,
                      &RemoteMisc::TierTwoAggresiveness, &RemoteMisc::TierFourAggresiveness>();
    }
    int WallHealth = 0;
    int TowerPriceIncreasePercent = 0;
    int TierTwoAggresiveness = 0;
    int TierFourAggresiveness = 0;
};

struct RemoteWaveEarning {
    static void Describe(Description& record) {
        record.Fields<&RemoteWaveEarning::EarningPerWave, &RemoteWaveEarning::MaxEarning,
                      &RemoteWaveEarning::PerLevelEarningIncrease>();
    }
    std::vector<int> EarningPerWave;
    float MaxEarning = 0;
    float PerLevelEarningIncrease = 0;
};

struct RemoteShopProductInfo {
    static void Describe(Description& record) {
        record
            .Fields<&RemoteShopProductInfo::buttonId, &RemoteShopProductInfo::price, &RemoteShopProductInfo::amount>();
    }
    std::string buttonId;
    float price = 0;
    int amount = 0;
};

struct RemoteShopData {
    static void Describe(Description& record) { record.Fields<&RemoteShopData::productInfos>(); }
    std::vector<RemoteShopProductInfo> productInfos;
};

struct RemoteLongerWave {
    static void Describe(Description& record) {
        record.Fields<&RemoteLongerWave::WaveDefaultLength, &RemoteLongerWave::WaveAllTenLength,
                      &RemoteLongerWave::WaveLongerLength>();
    }
    bool WaveDefaultLength = true;
    bool WaveAllTenLength = false;
    bool WaveLongerLength = false;
};

struct RemoteOfflineUnlockChapterData {
    static void Describe(Description& record) {
        record
            .Fields<&RemoteOfflineUnlockChapterData::UnlockChapter, &RemoteOfflineUnlockChapterData::CheckSecondDay>();
    }
    int UnlockChapter = 0;
    bool CheckSecondDay = false;
};

struct RemoteAdInterstitial {
    static void Describe(Description& record) {
        record.Fields<&RemoteAdInterstitial::TriggerOnSkillSelectClose, &RemoteAdInterstitial::TriggerOnWaveComplete,
                      &RemoteAdInterstitial::TriggerOnLevelEndClose, &RemoteAdInterstitial::UnlockChapter,
                      &RemoteAdInterstitial::LoginDays, &RemoteAdInterstitial::IntervalSeconds>();
    }
    bool TriggerOnSkillSelectClose = false;
    bool TriggerOnWaveComplete = false;
    bool TriggerOnLevelEndClose = false;
    int UnlockChapter = 0;
    int LoginDays = 0;
    int IntervalSeconds = 0;
};

void Demand(bool isSo, std::string_view otherwise) {
    if (!isSo) throw std::runtime_error(std::string(otherwise));
}

template <class Record> Record Parsed(const Node& text, Record record = {}) {
    Mistakes mistakes;
    Reading reading{.ignoresUnknown = true, .ignoresCase = true};
    ReadValue(record, text, reading);
    if (!mistakes.all.empty()) throw std::runtime_error(mistakes.all[0]);
    return record;
}

// Of the many records that have only one member.
template <class Value> Value MemberOf(const Node& text, const std::string& name, Value otherwise = {}) {
    Demand(text.kind == Node::Kind::Record, "a record is wanted");
    for (const Node& member : text.items)
        if (LowerCase(member.name) == LowerCase(name)) return Parsed<Value>(member);
    return otherwise;
}

template <class Number> std::vector<Number> ListOf(const Node& text, const std::string& name, size_t fewest,
                                                   Number least) {
    const auto list = MemberOf<std::vector<Number>>(text, name);
    Demand(list.size() >= fewest, Text(name, " needs ", fewest, " entries at least"));
    Demand(std::ranges::all_of(list, [=](Number entry) { return entry >= least; }),
           Text(name, " has an entry below ", least));
    return list;
}

// One entry for each level, in the order of the campaign. Answers whether there were enough.
template <class Entry> bool SetLevels(const Node& text, void (*set)(LevelData&, const Entry&)) {
    const auto entries = Parsed<std::vector<Entry>>(text);
    auto entry = entries.begin();
    for (const auto& chapter : LevelDataContainer::Instance().ChapterDataList) {
        for (const auto& level : chapter->LevelDataList) {
            if (entry == entries.end()) return false;
            set(*level, *entry++);
        }
    }
    return true;
}

void SetWinRewards(const Node& text) {
    const auto set = [](LevelData& level, const RemoteWinReward& entry) {
        std::vector<RewardInfo> rewards{{ResourceType::Coin_Gold, entry.Coin_Gold},
                                        {ResourceType::Gem_Purple, entry.Gem_Purple},
                                        {ResourceType::Key_Small, entry.Key_Small, true},
                                        {ResourceType::Key_Large, entry.Key_Large, true},
                                        {ResourceType::Dummy_Card, entry.Card_Count}};
        std::erase_if(rewards, [](const RewardInfo& reward) { return reward.Amount < 1; });
        level.Overrule(&LevelData::WinRewardList, rewards);
    };
    if (!SetLevels<RemoteWinReward>(text, set)) Log::Info("data length mismatch");
}

void SetAttemptsAndPower(const Node& text) {
    const auto set = [](LevelData& level, const RemoteAPSPower& entry) {
        level.Overrule(&LevelData::APS, entry.AttemptCount);
        level.Overrule(&LevelData::RequiredPower, entry.RequiredPower);
    };
    if (!SetLevels<RemoteAPSPower>(text, set)) Log::Error("data length mismatch");
}

void SetCommon(const Node& text) {
    const auto misc = Parsed<RemoteMisc>(text);
    if (misc.WallHealth >= 1) BaseHPDataManager::Remote::Instance().WallHealth = misc.WallHealth;
    InGameUnitPriceConfig& prices = InGameUnitPriceConfig::Instance();
    prices.towerAmountIncreasePercentPerPurchase = misc.TowerPriceIncreasePercent;
    prices.tierTwoPurchaseWithAdChancePercentage = misc.TierTwoAggresiveness;
    prices.tierFourPurchaseWithHardCurrencyChancePercentage = misc.TierFourAggresiveness;
}

void SetWaveEarning(const Node& text) {
    const auto earning = Parsed<RemoteWaveEarning>(text);
    LevelDataContainer& campaign = LevelDataContainer::Instance();
    if (!earning.EarningPerWave.empty()) campaign.EarningRangePerWaveList = earning.EarningPerWave;
    if (earning.MaxEarning > 0) campaign.MaxEarning = earning.MaxEarning;
    if (earning.PerLevelEarningIncrease > 0) campaign.PerLevelEarningIncrase = earning.PerLevelEarningIncrease;
}

float& RemotePriceOf(ShopProductData& product) {
    const bool isChest =
        product.buttonId == ShopButtonId::NormalChestBox || product.buttonId == ShopButtonId::EpicChestBox;
    return isChest ? product.otherPrice : product.price;
}

void SetMainShop(const Node& text) {
    for (const RemoteShopProductInfo& entry : Parsed<RemoteShopData>(text).productInfos) {
        Demand(entry.price >= 0 && entry.amount >= 0, "prices and amounts can't be below 0");
        const auto id = Parsed<ShopButtonId>({.text = entry.buttonId, .file = text.file, .kind = Node::Kind::Text});
        ShopProductData* product = ShopData::Instance().GetProductData(id);
        if (!product) continue;
        if (!product->rewards.empty()) product->rewards.front().amount = entry.amount;
        RemotePriceOf(*product) = entry.price;
    }
}

void SetWaveLength(const Node& text) {
    const auto length = Parsed<RemoteLongerWave>(text);
    MasterConfig& master = MasterConfig::Instance();
    master.WaveDefaultLength = length.WaveDefaultLength;
    master.WaveAllTenLength = length.WaveAllTenLength;
    master.WaveLongerLength = length.WaveLongerLength;
}

void SetTierDamage(const Node& text) {
    TierData& tiers = *Content::Get<TierData>("units/Tiers");
    tiers.TierDamageMultiplier = ListOf(text, "tierDamageMultiplier", tiers.TierDamageMultiplier.size(), 0.f);
}

void SetSkillThresholds(const Node& text) {
    Content::Get<SkillChoiceSystem::SkillConfig>("skills/SkillSet")->SkillExpConfig =
        ListOf(text, "skillExpList", 1, 1);
}

void ReplaceTables(const Node& text) {
    LevelDataContainer::Instance().AddTestConfigData(MemberOf<std::map<std::string, std::string>>(text, "mapFull"));
}

void SetOfflineUnlock(const Node& text) {
    const auto unlock = Parsed<RemoteOfflineUnlockChapterData>(text);
    auto& condition = *Content::Get<FeatureUnlockConditionData>("lobby/conditions/Offline");
    condition.ChapterIndex = unlock.UnlockChapter;
    condition.CheckSecondDay = unlock.CheckSecondDay;
}

void SetInterstitialPacing(const Node& text) {
    const auto remote = Parsed<RemoteAdInterstitial>(text);
    AdInterstitialConfig& pacing = AdInterstitialConfig::Instance();
    pacing.TriggerOnSkillSelectClose = remote.TriggerOnSkillSelectClose;
    pacing.TriggerOnWaveComplete = remote.TriggerOnWaveComplete;
    pacing.TriggerOnLevelEndClose = remote.TriggerOnLevelEndClose;
    pacing.UnlockChapter = remote.UnlockChapter;
    pacing.LoginDays = remote.LoginDays;
    pacing.IntervalSeconds = remote.IntervalSeconds;
}

void SetRewardMultiplier(const Node& text) {
    MasterConfig::Instance().RewardMultiplier = MemberOf(text, "RewardMultiplier", 1.5f);
}

void SetBallGemPrices(const Node& text) {
    BallConfig::Instance().extraBallResources.at(1).ballResourceAmount = ListOf(text, "PriceList", 1, 0);
}

// A record that is one switch: the field that it sets, and what its text calls it.
template <class Target> void SetSwitch(bool Target::* target, const Node& text, const char* name,
                                       bool otherwise = false) {
    Target::Instance().*target = MemberOf(text, name, otherwise);
}
}

std::span<const RemoteRecord> RemoteRecords() {
    using Key = RemoteConfigType;
    using CommanderSystem::CommanderConfig;
    static const RemoteRecord records[] = {
        {Key::WinReward, SetWinRewards},
        {Key::APSAndRequiredPower, SetAttemptsAndPower},
        {Key::Common, SetCommon},
        {Key::WaveEarning, SetWaveEarning},
        {Key::MainShop, SetMainShop},
        {Key::RewardMultiplier, SetRewardMultiplier},
        {Key::DoubleSpeed, [](const Node& text) { SetSwitch(&MasterConfig::ShowDoubleSpeed, text, "DoubleSpeed"); }},
        {Key::LongerWave, SetWaveLength},
        {Key::ForthOption,
         [](const Node& text) { SetSwitch(&InGameShopConfig::isForthOptionAvailable, text, "ShowFourthOption"); }},
        {Key::Fund, [](const Node& text) { FundData::Instance().SetRemoteFund(Parsed<RemoteFund>(text)); }},
        {Key::CommanderOnBoarding,
         [](const Node& text) { SetSwitch(&CommanderConfig::OnBoardingEnabled, text, "OnBoardingEnabled"); }},
        {Key::RefreshCostIncrease,
         [](const Node& text) { SetSwitch(&InGameShopConfig::IncreaseRerollCost, text, "IncreaseRefreshCost"); }},
        {Key::GiveGemOnFail, [](const Node& text) { SetSwitch(&MasterConfig::GiveGemOnFail, text, "GiveGemOnFail"); }},
        {Key::BallGemPrice, SetBallGemPrices},
        {Key::ReviveIAP, [](const Node& text) { SetSwitch(&MasterConfig::NewReviveSetup, text, "ReviveNewUX"); }},
        {Key::TierDamageMultiplier, SetTierDamage},
        {Key::TooManyUnitsCheck,
         [](const Node& text) { SetSwitch(&LevelDataContainer::TooManyUnitsCheck, text, "tooManyUnitsCheck"); }},
        {Key::NewSkillChose, SetSkillThresholds},
        {Key::TestConfig, ReplaceTables},
        {Key::TestConfig2, ReplaceTables},
        {Key::TestConfig3, ReplaceTables},
        {Key::TestConfig4, ReplaceTables},
        {Key::TestConfig5, ReplaceTables},
        {Key::CommanderUnlockByChapter,
         [](const Node& text) { SetSwitch(&CommanderConfig::UnlockByChapter, text, "IsUnlockByChapter"); }},
        {Key::OfflineGridData,
         [](const Node& text) { OfflineSystemData::SetGridList(Parsed<OfflineGridData>(text).GridList); }},
        {Key::OfflineUnlockChapter, SetOfflineUnlock},
        {Key::AdInterstitial, SetInterstitialPacing},
        {Key::SkillSystem, [](const Node& text) { SetSwitch(&MasterConfig::NewSkillSystem, text, "OnActivate"); }},
        {Key::AdsInterstitial,
         [](const Node& text) { SetSwitch(&AdsInterstitialConfig::canShowAds, text, "canShowAds", true); }},
    };
    return records;
}

std::string MainShopAsRemoteText() {
    RemoteShopData shop;
    for (ShopProductData& product : Living(ShopData::Instance().productInfos))
        shop.productInfos.push_back(
            {ToNode(product.buttonId).text, RemotePriceOf(product), product.Reward() ? product.Reward()->amount : 0});
    return WriteJson(shop, JsonForm::Indented);
}
