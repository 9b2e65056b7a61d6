#include "save/documents/CloudBattlePassData.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "shop/BattlePassManager.h"
#include "shop/ShopEvents.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"
#include "toolkit/studio/StudioHelper.h"

constexpr const char* SeasonBeforeKey = "battle_pass_season_before";

namespace {
struct PassExpGain {
    static void Describe(Description& gain) {
        gain.Fields<&PassExpGain::season_id, &PassExpGain::upgrade_whether, &PassExpGain::battlepass_level,
                    &PassExpGain::exp_amount, &PassExpGain::total_exp, &PassExpGain::source_task_id>();
    }
    int season_id, upgrade_whether, battlepass_level, exp_amount, total_exp;
    std::string source_task_id;
};
}

void CloudBattlePassDataConfig::Describe(Description& record) {
    record.Fields<&TrackClaims::isBasicCollected, &TrackClaims::isAdvanceCollected, &TrackClaims::isPremiumCollected>();
}

void CloudBattlePassData::Describe(Description& pass) {
    pass.Fields<&CloudBattlePassData::BattlePassData, &CloudBattlePassData::Issue, &CloudBattlePassData::Level,
                &CloudBattlePassData::LevelExp, &CloudBattlePassData::Advance, &CloudBattlePassData::Premium,
                &CloudBattlePassData::EndTime, &CloudBattlePassData::BoxOpenCount>();
}

void CloudBattlePassData::BringIntoRange() {
    for (int* counter : {&Level, &LevelExp, &BoxOpenCount}) *counter = std::max(*counter, 0);
    EndTime = std::clamp<int64_t>(EndTime, 0, static_cast<int64_t>(Date(9999, 1, 1).ToUnix()));
}

double CloudBattlePassData::SecondsLeft() const { return TimeFetcher::SecondsUntil(Date::FromUnix(EndTime)); }

void CloudBattlePassData::UpdateData() {
    if (!TimeFetcher::Trusted()) return;
    if (BeginsLater()) ReturnToSeasonBefore();
    if (Level != 0 && SecondsLeft() > 0) return;
    RefreshData();
    EventDispatcher::DispatchEvent(BattlePassDataUpdateEvent{});
}

bool CloudBattlePassData::BeginsLater() const {
    return SecondsLeft() > BattlePassManager::Instance().LengthOfSeason(EndTime);
}

// A clock that was ahead has begun this season before its time. The one that it ended goes on.
void CloudBattlePassData::ReturnToSeasonBefore() {
    auto before = SaveStore::Load<CloudBattlePassData>(SeasonBeforeKey);
    if (before.SecondsLeft() > 0 && !before.BeginsLater()) {
        before.Advance |= Advance;
        before.Premium |= Premium;
        before.BoxOpenCount = BoxOpenCount;
        *this = before;
    } else {
        const double length = BattlePassManager::Instance().LengthOfSeason(EndTime);
        EndTime = TimeFetcher::ToUnixTimeSeconds(TimeFetcher::PutRight(Date::FromUnix(EndTime), length));
    }
    Save();
}

void CloudBattlePassData::ForgetSeasonBefore() { SaveStore::Delete(SeasonBeforeKey); }

void CloudBattlePassData::RefreshData() {
    SaveStore::Save(SeasonBeforeKey, *this);
    const BattlePassSeason season = BattlePassManager::Instance().GetActivityInfo();
    Issue = season.id;
    EndTime = season.endTime;
    Advance = false;
    Premium = false;
    Level = 1;
    LevelExp = 0;
    BattlePassData.Clear();
    Save();
}

void CloudBattlePassData::UpdateLevelInfo(int exp, bool levelUp, const std::string& addType) {
    if (levelUp) CountUp(Level);
    LevelExp = levelUp ? exp : SaturatedSum(LevelExp, exp);
    if (addType != "GM")
        StudioHelper::LogEvent("battlepass_exp_gain",
                               ToNode(PassExpGain{Issue, levelUp, Level, exp, LevelExp, addType}));
    Save();
    EventDispatcher::DispatchEvent(BattlePassExpChangeEvent{Level});
}

TrackClaims CloudBattlePassData::GetRewardCollectedStatus(int level) const {
    const TrackClaims* claims = BattlePassData.Find(level);
    return claims ? *claims : TrackClaims{};
}

void CloudBattlePassData::CollectReward(int level, PassTrack stage) {
    BattlePassData[level].Collect(ToFundType(stage));
    Save();
    EventDispatcher::DispatchEvent(BattlePassRewardCollectEvent{level});
}

void CloudBattlePassData::Buy(bool& track) {
    track = true;
    Save();
    EventDispatcher::DispatchEvent(BattlePassBuyProductEvent{Level});
}

void CloudBattlePassData::OpenBox(int costExp) {
    LevelExp = std::max(0, LevelExp - costExp);
    CountUp(BoxOpenCount);
    Save();
    EventDispatcher::DispatchEvent(BattlePassLastBoxOpenEvent{});
}
