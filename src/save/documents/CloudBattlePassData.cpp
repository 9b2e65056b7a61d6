#include "save/documents/CloudBattlePassData.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "shop/BattlePassManager.h"
#include "shop/ShopEvents.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"
#include "toolkit/studio/StudioHelper.h"

constexpr const char* OtherSeasonsKey = "battle_pass_seasons";
constexpr size_t MostOtherSeasons = 12;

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

bool CloudBattlePassData::IsOn() const {
    return Level != 0 && SecondsLeft() > 0 && SecondsLeft() <= BattlePassManager::Instance().LengthOfSeason(EndTime);
}

// Of several that are on, the best one goes on.
std::array<int, 3> CloudBattlePassData::Worth() const { return {IsOn(), Advance + Premium, Level}; }

// A wrong clock ends a season before its time, or begins one that is over. So each is kept, and goes on when it is on.
void CloudBattlePassData::UpdateData() {
    if (!TimeFetcher::Trusted()) return;
    auto others = SaveStore::Load<std::vector<CloudBattlePassData>>(OtherSeasonsKey);
    const auto best = std::ranges::max_element(others, {}, &CloudBattlePassData::Worth);
    const bool isOtherBetter = best != others.end() && best->IsOn() && best->Worth() > Worth();
    if (IsOn() && !isOtherBetter) return;

    const CloudBattlePassData before = *this;
    if (isOtherBetter) {
        *this = *best;
        BoxOpenCount = before.BoxOpenCount;
        others.erase(best);
    } else {
        RefreshData();
    }
    if (before.Level != 0) others.push_back(before);
    if (others.size() > MostOtherSeasons) others.erase(others.begin());
    SaveStore::Save(OtherSeasonsKey, others);
    Save();
    EventDispatcher::DispatchEvent(BattlePassDataUpdateEvent{});
}

void CloudBattlePassData::ForgetOtherSeasons() { SaveStore::Delete(OtherSeasonsKey); }

void CloudBattlePassData::RefreshData() {
    const BattlePassSeason season = BattlePassManager::Instance().GetActivityInfo();
    Issue = season.id;
    EndTime = season.endTime;
    Advance = false;
    Premium = false;
    Level = 1;
    LevelExp = 0;
    BattlePassData.Clear();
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
