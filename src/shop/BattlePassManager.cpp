#include "shop/BattlePassManager.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "config/tables/ProgressTables.h"
#include "config/tables/ShopTables.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardManager.h"
#include "roster/PlayerLevelManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/StatEvents.h"
#include "shop/ActivityManager.h"
#include "toolkit/Counters.h"
#include "toolkit/studio/StudioHelper.h"

namespace {
struct PassClaim {
    static void Describe(Description& claim) {
        claim.Fields<&PassClaim::season_id, &PassClaim::battlepass_level, &PassClaim::battlepass_tier,
                     &PassClaim::reward_info>();
    }
    int season_id, battlepass_level, battlepass_tier;
    std::string reward_info;
};

struct PassLevelPurchase {
    static void Describe(Description& purchase) {
        purchase.Fields<&PassLevelPurchase::season_id, &PassLevelPurchase::battlepass_level, &PassLevelPurchase::cost,
                        &PassLevelPurchase::is_paid1, &PassLevelPurchase::is_paid2>();
    }
    int season_id, battlepass_level, cost;
    bool is_paid1, is_paid2;
};

CloudBattlePassData& Pass() { return NakamaManager::GetData<CloudBattlePassData>(); }
}

BattlePassManager::BattlePassManager() {
    EventDispatcher::Of<OnNewDayEvent>().Add<&BattlePassManager::UpdateData>(this);
}

void BattlePassManager::Init() {
    _battlePassConst = ConfigManager::GetConfig<BattlePassConst>();
    _battlePassInfo.Clear();
    if (const auto* table = ConfigManager::GetConfig<BattlePassLevelConfigTable>())
        for (const BattlePassLevelConfig& row : table->Rows()) _battlePassInfo[row.SeasonId].push_back(&row);
}

bool BattlePassManager::Unlock() const {
    return _battlePassConst &&
           PlayerLevelManager::IsFeatureOpen(FunctionUnlock::BattlePass, _battlePassConst->UnlockChapter);
}

void BattlePassManager::UpdateData() {
    if (Unlock()) Pass().UpdateData();
}

BattlePassSeason BattlePassManager::GetActivityInfo() const {
    if (const ActivityConfig* window = ActivityManager::Instance().GetActivityConfig(ActivityEnum::BattlePass))
        if (const auto* season = ConfigManager::FindRow<BattlePassConfigTable>(window->ActivityId))
            return {season->SeasonViewId, window->EndTime};
    return {_battlePassConst->DefaultId, TimeFetcher::UnixTimeSeconds() + _battlePassConst->DefaultTimes};
}

double BattlePassManager::LengthOfSeason(int64_t endTime) const {
    const ActivityConfig* window = ActivityManager::Instance().FindByEnd(ActivityEnum::BattlePass, endTime);
    return window ? static_cast<double>(window->EndTime - window->StartTime) : _battlePassConst->DefaultTimes;
}

BattlePassInfo BattlePassManager::GetBattlePassInfo() const {
    const CloudBattlePassData& pass = Pass();
    const BattlePassLevelConfig* level = GetLevelConfigByIssueAndLevel(pass.Issue, pass.Level);
    return {pass.LevelExp, pass.Level, pass.Issue, level ? level->ExpRequired : 0};
}

int64_t BattlePassManager::GetEndTime() const { return Pass().EndTime; }

const BattlePassManager::Levels& BattlePassManager::LevelsOf(int issue) const {
    static const Levels none;
    const Levels* levels = _battlePassInfo.Find(issue);
    return levels ? *levels : none;
}

const BattlePassManager::Levels& BattlePassManager::GetBattlePassLevelConfigs() const { return LevelsOf(Pass().Issue); }

const BattlePassLevelConfig* BattlePassManager::GetLevelConfigByIssueAndLevel(int issue, int level) const {
    for (const BattlePassLevelConfig* row : LevelsOf(issue))
        if (row->Level == level) return row;
    return nullptr;
}

bool BattlePassManager::IsMaxLevel() const { return Pass().Level >= GetMaxLevel(); }

void BattlePassManager::AddExp(int expReward, const std::string& addType) {
    if (!Unlock()) return;
    CloudBattlePassData& pass = Pass();
    const BattlePassLevelConfig* level = GetLevelConfigByIssueAndLevel(pass.Issue, pass.Level);
    if (!level) return;
    const int carried = SaturatedSum(pass.LevelExp, expReward) - level->ExpRequired;
    if (!IsMaxLevel() && carried >= 0) pass.UpdateLevelInfo(carried, true, addType);
    else pass.UpdateLevelInfo(expReward, false, addType);
}

void BattlePassManager::AddExpByWinGame() {
    if (_battlePassConst) AddExp(_battlePassConst->ChapterWinExp, "win");
}

int BattlePassManager::GetLevelCost() const { return _battlePassConst->UnlockLevelDiamond; }

bool BattlePassManager::BuyLevel() {
    if (!Unlock() || IsMaxLevel()) return false;
    const int cost = GetLevelCost();
    if (!ResourceManager::SubtractResource(ResourceType::Gem_Purple, cost,
                                           Transaction::PlacementType::battle_pass_level_up))
        return false;
    CloudBattlePassData& pass = Pass();
    pass.UpdateLevelInfo(0, true, "clicklevelUp");
    StudioHelper::LogEvent("battlepass_LevelUnlock",
                           ToNode(PassLevelPurchase{pass.Issue, pass.Level, cost, pass.Advance, pass.Premium}));
    return true;
}

bool BattlePassManager::IsPurchased(PassTrack track) const {
    return track == PassTrack::Free || (track == PassTrack::Advance && Pass().Advance) ||
           (track == PassTrack::Premium && Pass().Premium);
}

PassTrack BattlePassManager::GetPaidLevel() const {
    if (Pass().Premium) return PassTrack::Premium;
    return Pass().Advance ? PassTrack::Advance : PassTrack::Free;
}

void BattlePassManager::SetPurchased(PassTrack track) {
    if (track == PassTrack::Advance) Pass().BuyAdvance();
    if (track == PassTrack::Premium) Pass().BuyPremium();
}

const RewardItemBase& BattlePassManager::RewardOf(const BattlePassLevelConfig& level, PassTrack track) {
    if (track == PassTrack::Free) return level.FreeReward;
    return track == PassTrack::Advance ? level.Paid1Reward : level.Paid2Reward;
}

TrackClaims BattlePassManager::GetRewardData(int level) const { return Pass().GetRewardCollectedStatus(level); }

bool BattlePassManager::CheckCanClaimReward(int level, PassTrack stage) const {
    return level <= Pass().Level && IsPurchased(stage) && !GetRewardData(level).IsCollected(ToFundType(stage));
}

bool BattlePassManager::CheckHasReward() const {
    for (const BattlePassLevelConfig* level : GetBattlePassLevelConfigs())
        for (const PassTrack track : passTracks)
            if (CheckCanClaimReward(level->Level, track)) return true;
    return false;
}

bool BattlePassManager::CollectReward(int level, PassTrack stage, SceneObject* from) {
    const BattlePassLevelConfig* row = GetLevelConfigByIssueAndLevel(Pass().Issue, level);
    if (!row || !CheckCanClaimReward(level, stage)) return false;
    const RewardItemBase& reward = RewardOf(*row, stage);
    Pass().CollectReward(level, stage);
    if (reward.ResourceType == ResourceType::Box_Reward) from = nullptr;
    BattlePassRewardLogEvent(stage,
                             RewardManager::DistributeReward(reward, Transaction::PlacementType::battle_pass, from));
    return true;
}

void BattlePassManager::BattlePassRewardLogEvent(PassTrack state, const RewardDicts& granted) {
    const PassClaim claim{Pass().Issue, Pass().Level, static_cast<int>(state), RewardManager::GetRewardString(granted)};
    StudioHelper::LogEvent("battlepass_ClaimReward", ToNode(claim));
}

bool BattlePassManager::CheckRewardBoxOpen() const {
    const CloudBattlePassData& pass = Pass();
    return _battlePassConst && GetMaxLevel() > 0 && IsMaxLevel() && pass.Premium &&
           pass.BoxOpenCount < _battlePassConst->ExtraTotal && pass.LevelExp >= GetLastNeedExp();
}

bool BattlePassManager::OpenBox() {
    if (!CheckRewardBoxOpen()) return false;
    const BoxConfig* box = ConfigManager::GetConfig<BoxConfigTable>()->GetRowData(_battlePassConst->ExtraReward);
    if (!box) return false;
    Pass().OpenBox(GetLastNeedExp());
    const RewardDicts rewards = RewardManager::GetRewardBoxDicts(*box);
    RewardManager::DistributeReward(rewards, Transaction::PlacementType::battle_pass);
    RewardManager::ShowBoxReward(box->Id, rewards);
    BattlePassRewardLogEvent(PassTrack::Premium, rewards);
    return true;
}

int BattlePassManager::GetBattlePassBoxOpenCount() const { return Pass().BoxOpenCount; }

int BattlePassManager::GetLastNeedExp() const {
    const Levels& levels = GetBattlePassLevelConfigs();
    return levels.empty() ? 0 : levels.back()->ExpRequired;
}
