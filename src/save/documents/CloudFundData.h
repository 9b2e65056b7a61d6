#pragma once
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"
#include "save/documents/TrackClaims.h"

struct CloudFundDataConfig : TrackClaims {
    static void Describe(Description& record);
};

// What the player has taken from the fund, chapter by chapter, and the tracks that he has unlocked.
class CloudFundData : public ServerBaseData {
public:
    static void Describe(Description& fund);
    // Takes over what an older version of the game kept elsewhere, or gives a new player's chapters their records.
    void UpdateLocalData(const std::vector<int>& chapters);
    void FundRewardCollect(int chapter, FundType type);
    const CloudFundDataConfig* GetFundSaveInfo(int chapter) const { return fundData.Find(chapter); }

    Dictionary<int, CloudFundDataConfig> fundData;
    bool Advance = false, Premium = false;

private:
    void SynchronizationInformation();
};
