#include "save/documents/CloudFundData.h"
#include "save/backend/NakamaManager.h"
#include "store/SaveStore.h"

namespace {
constexpr const char* oldFundKey = "fund_save_info";

struct FundCollectedSaveInfo : TrackClaims {
    static void Describe(Description& info) {
        info.Fields<&FundCollectedSaveInfo::chapter, &TrackClaims::isBasicCollected, &TrackClaims::isAdvanceCollected,
                    &TrackClaims::isPremiumCollected>();
    }
    int chapter = 0;
};
}

void CloudFundDataConfig::Describe(Description& record) {
    record.FieldNamed<&TrackClaims::isBasicCollected>("f_d_b");
    record.FieldNamed<&TrackClaims::isAdvanceCollected>("f_d_a");
    record.FieldNamed<&TrackClaims::isPremiumCollected>("f_d_p");
}

void CloudFundData::Describe(Description& fund) {
    fund.FieldNamed<&CloudFundData::fundData>("fund_d");
    fund.FieldNamed<&CloudFundData::Advance>("fund_a");
    fund.FieldNamed<&CloudFundData::Premium>("fund_p");
}

void CloudFundData::UpdateLocalData(const std::vector<int>& chapters) {
    if (SaveStore::Exists(oldFundKey)) return SynchronizationInformation();
    if (!fundData.IsEmpty()) return;
    for (const int chapter : chapters) fundData[chapter] = {};
    Save();
}

void CloudFundData::SynchronizationInformation() {
    for (const FundCollectedSaveInfo& info : SaveStore::Load<std::vector<FundCollectedSaveInfo>>(oldFundKey))
        fundData[info.chapter] = {static_cast<const TrackClaims&>(info)};
    NakamaManager::SaveNow(*this);
    SaveStore::Delete(oldFundKey);
}

void CloudFundData::FundRewardCollect(int chapter, FundType type) {
    fundData[chapter].Collect(type);
    Save();
}
