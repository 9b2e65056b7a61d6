#include "shop/FundManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/SharedAsset.h"
#include "rewards/RewardManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudFundData.h"
#include "services/GameEventManager.h"
#include "store/SaveStore.h"

namespace {
constexpr const char *advanceUnlockKey = "advance_fund_unlock", *premiumUnlockKey = "premium_fund_unlock";

CloudFundData& FundClaims() { return NakamaManager::GetData<CloudFundData>(); }

Transaction::PlacementType GetPlacementType(FundType type) {
    switch (type) {
    case FundType::Advance: return Transaction::PlacementType::fund_advance;
    case FundType::Premium: return Transaction::PlacementType::fund_premium;
    default: return Transaction::PlacementType::fund_basic;
    }
}
}

void FundInfo::Describe(Description& row) {
    row.Fields<&FundInfo::chapter, &FundInfo::basicReward, &FundInfo::advanceReward, &FundInfo::premiumReward>();
}

const IRewardInfo* FundInfo::GetRewardInfo(FundType type) const {
    switch (type) {
    case FundType::Basic: return &basicReward;
    case FundType::Advance: return &advanceReward;
    case FundType::Premium: return &premiumReward;
    default: return nullptr;
    }
}

void RemoteFund::Describe(Description& remote) {
    remote.Fields<&RemoteFund::FundEnabled, &RemoteFund::AdvanceGemAmount, &RemoteFund::PremiumGemAmount>();
}

void FundData::Describe(Description& data) {
    data.Fields<&FundData::advanceGemsAmount, &FundData::premiumGemsAmount, &FundData::infos, &FundData::remoteFund>();
}

FundData& FundData::Instance() { return SharedAsset<FundData>("shop/fund/FundData"); }

void FundManager::Init() {
    std::vector<int> chapters;
    for (const FundInfo& row : FundData::Instance().infos) chapters.push_back(row.chapter);
    CloudFundData& fund = FundClaims();
    fund.UpdateLocalData(chapters);
    fund.Advance |= SaveStore::Load<bool>(advanceUnlockKey);  // an older version kept them on this device alone
    fund.Premium |= SaveStore::Load<bool>(premiumUnlockKey);
    fund.Save();
    UpdateRemoteData();
}

void FundManager::UpdateRemoteData() {
    FundData& data = FundData::Instance();
    data.FundEnabled = data.remoteFund.FundEnabled;
    _advanceGems = IsUnlocked(FundType::Advance) ? data.advanceGemsAmount : data.remoteFund.AdvanceGemAmount;
    _premiumGems = IsUnlocked(FundType::Premium) ? data.premiumGemsAmount : data.remoteFund.PremiumGemAmount;
}

bool FundManager::IsEnabled() const { return FundData::Instance().FundEnabled; }

bool FundManager::IsUnlocked(FundType type) const {
    return type == FundType::Basic || (type == FundType::Advance && FundClaims().Advance) ||
           (type == FundType::Premium && FundClaims().Premium);
}

void FundManager::FundUnlockSave(FundType type, bool isUnlock) {
    if (type == FundType::Advance) {
        FundClaims().Advance = isUnlock;
        SaveStore::Save(advanceUnlockKey, isUnlock);
    } else if (type == FundType::Premium) {
        FundClaims().Premium = isUnlock;
        SaveStore::Save(premiumUnlockKey, isUnlock);
    }
    FundClaims().Save();
}

void FundManager::ForgetPlayer() {
    for (const char* key : {advanceUnlockKey, premiumUnlockKey}) SaveStore::Delete(key);
}

bool FundManager::IsPassed(int chapter) { return chapter < LevelProgressManager::Instance()->CurrentChapterIndex; }

bool FundManager::IsCollected(int chapter, FundType type) {
    const CloudFundDataConfig* record = FundClaims().GetFundSaveInfo(chapter);
    return record && record->IsCollected(type);
}

bool FundManager::IsAvailable(int chapter, FundType type) const {
    return IsPassed(chapter) && IsUnlocked(type) && !IsCollected(chapter, type);
}

bool FundManager::HasReward() const {
    for (const FundInfo& row : FundData::Instance().infos)
        for (const FundType type : {FundType::Basic, FundType::Advance, FundType::Premium})
            if (IsAvailable(row.chapter, type)) return true;
    return false;
}

IRewardInfo FundManager::RewardOf(const FundInfo& row, FundType type) const {
    const IRewardInfo* authored = row.GetRewardInfo(type);
    IRewardInfo reward = authored ? *authored : IRewardInfo{};
    if (reward.type != ShopResourceType::Gems) return reward;
    if (type == FundType::Advance) reward.amount = _advanceGems;
    if (type == FundType::Premium) reward.amount = _premiumGems;
    return reward;
}

bool FundManager::RewardCollect(int chapter, FundType type, SceneObject* from) {
    const std::vector<FundInfo>& rows = FundData::Instance().infos;
    const auto row = std::ranges::find(rows, chapter, &FundInfo::chapter);
    if (row == rows.end() || !IsAvailable(chapter, type)) return false;
    const IRewardInfo reward = RewardOf(*row, type);
    if (!RewardManager::Grants(reward)) return false;
    FundClaims().FundRewardCollect(chapter, type);
    RewardManager::AddReward(reward, from, GetPlacementType(type));
    GameEventManager::FundCollect(chapter, LowerCase(ToNode(type).text));
    return true;
}
