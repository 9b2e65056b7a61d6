#pragma once
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"
#include "save/documents/TrackClaims.h"

// The tracks as the battle pass counts them.
enum class PassTrack { Free, Advance, Premium };
constexpr PassTrack passTracks[] = {PassTrack::Free, PassTrack::Advance, PassTrack::Premium};
constexpr FundType ToFundType(PassTrack track) { return static_cast<FundType>(static_cast<int>(track) + 1); }

struct CloudBattlePassDataConfig : TrackClaims {
    static void Describe(Description& record);
};

// The player's season of the battle pass. It tells of each change through the events of shop/ShopEvents.h, and trusts
// its callers to have asked the rules.
class CloudBattlePassData : public ServerBaseData {
public:
    static void Describe(Description& pass);
    void UpdateData();  // begins a season when none runs, by the trusted clock only
    static void ForgetOtherSeasons();
    // With a new level, exp is what is carried into it.
    void UpdateLevelInfo(int exp, bool levelUp, const std::string& addType);
    TrackClaims GetRewardCollectedStatus(int level) const;
    void CollectReward(int level, PassTrack stage);
    void BuyAdvance() { Buy(Advance); }
    void BuyPremium() { Buy(Premium); }
    void OpenBox(int costExp);

    Dictionary<int, CloudBattlePassDataConfig> BattlePassData;  // by level
    int Issue = 0;                                              // the season's number
    int Level = 0;                                              // from 1; 0 before the first season
    int LevelExp = 0;                                           // at the last level it pays for extra boxes
    bool Advance = false, Premium = false;                      // unlocked for this season
    int64_t EndTime = 0;                                        // Unix seconds
    int BoxOpenCount = 0;                                       // of all seasons

private:
    void BringIntoRange() override;
    double SecondsLeft() const;
    bool IsOn() const;
    std::array<int, 3> Worth() const;
    void RefreshData();
    void Buy(bool& track);
};
