#include "shop/BattlePassManager.h"
#include "base/Numbers.h"
#include "config/ConfigManager.h"
#include "config/tables/ProgressTables.h"
#include "config/tables/ShopTables.h"
#include "core/TimeFetcher.h"
#include "rewards/ExperienceOrbManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "shop/ActivityManager.h"

namespace {
constexpr int BattlePassFunctionUnlockConfigId = 5;

CloudBattlePassData& Pass() { return NakamaManager::GetData<CloudBattlePassData>(); }
}

void BattlePassManager::Init() {
    _battlePassConst = ConfigManager::GetConfig<BattlePassConst>();
    _battlePassInfo.Clear();
    if (const auto* table = ConfigManager::GetConfig<BattlePassLevelConfigTable>())
        for (const BattlePassLevelConfig& row : table->Rows()) _battlePassInfo[row.SeasonId].push_back(&row);
}

bool BattlePassManager::Unlock() const {
    if (!_battlePassConst) return false;
    if (!ExperienceOrbManager::Instance().CheckExperienceOrbOpen())
        return NakamaManager::GetData<CloudChapterData>().ChapterIndex >= _battlePassConst->UnlockChapter;
    const auto* gate = ConfigManager::FindRow<FunctionUnlockConfigTable>(BattlePassFunctionUnlockConfigId);
    return gate && gate->UnlockLevel > 0 && NakamaManager::GetData<CloudPlayerLevelData>().Level >= gate->UnlockLevel;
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
    const int carried = ToInt(static_cast<double>(pass.LevelExp) + expReward - level->ExpRequired);
    if (!IsMaxLevel() && carried >= 0) pass.UpdateLevelInfo(carried, true, addType);
    else pass.UpdateLevelInfo(expReward, false, addType);
}

void BattlePassManager::AddExpByWinGame() {
    if (_battlePassConst) AddExp(_battlePassConst->ChapterWinExp, "win");
}

void BattlePassManager::LevelUp() {
    if (Unlock()) Pass().UpdateLevelInfo(0, true, "clicklevelUp");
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

bool BattlePassManager::CheckRewardBoxOpen() const {
    const CloudBattlePassData& pass = Pass();
    return _battlePassConst && GetMaxLevel() > 0 && IsMaxLevel() && pass.Premium &&
           pass.BoxOpenCount < _battlePassConst->ExtraTotal && pass.LevelExp >= GetLastNeedExp();
}

int BattlePassManager::GetBattlePassBoxOpenCount() const { return Pass().BoxOpenCount; }

int BattlePassManager::GetLastNeedExp() const {
    const Levels& levels = GetBattlePassLevelConfigs();
    return levels.empty() ? 0 : levels.back()->ExpRequired;
}
