#pragma once
#include "assets/Content.h"
#include "core/Singletons.h"
#include "rewards/IRewardInfo.h"
#include "save/documents/TrackClaims.h"

// One row of the fund: what getting past a chapter is worth on each track.
struct FundInfo {
    static void Describe(Description& row);
    const IRewardInfo* GetRewardInfo(FundType type) const;

    int chapter = 0;
    IRewardInfo basicReward, advanceReward, premiumReward;
};

// What remote values say about the fund.
struct RemoteFund {
    static void Describe(Description& remote);
    bool FundEnabled = true;
    int AdvanceGemAmount = 150, PremiumGemAmount = 650;  // of each gem reward, while its track is locked
};

class FundData : public Asset {
public:
    static void Describe(Description& data);
    static FundData& Instance();
    void SetRemoteFund(const RemoteFund& remote) { remoteFund = remote; }

    bool FundEnabled = true;                                // as remote values have it
    int advanceGemsAmount = 150, premiumGemsAmount = 1100;  // of each gem reward, once its track is unlocked
    std::vector<FundInfo> infos;
    RemoteFund remoteFund;
};

// The chapter fund: three rewards for each chapter that the player has got past, each to be taken once. Two of the
// three tracks have to be unlocked first. It has no seasons and no end.
class FundManager : public Singleton<FundManager> {
public:
    void Init();
    void UpdateRemoteData();  // for each lobby: until the next one, the fund and its gems stay as they are
    bool IsEnabled() const;

    bool IsUnlocked(FundType type) const;  // the basic track always is
    void FundUnlockSave(FundType type, bool isUnlock);
    static void ForgetPlayer();  // his tracks, on this device

    static bool IsPassed(int chapter);
    static bool IsCollected(int chapter, FundType type);
    bool IsAvailable(int chapter, FundType type) const;
    bool HasReward() const;
    IRewardInfo RewardOf(const FundInfo& row, FundType type) const;
    bool RewardCollect(int chapter, FundType type, SceneObject* from = nullptr);  // answers whether it was due

private:
    int _advanceGems = 0, _premiumGems = 0;  // of each gem reward
};
