#pragma once
#include "core/Singletons.h"
#include "save/documents/CloudBattlePassData.h"

struct BattlePassConst;
struct BattlePassLevelConfig;
struct RewardItemBase;

struct BattlePassSeason {
    int id = 0;
    int64_t endTime = 0;  // Unix seconds
};

// How far the player has come in the running season.
struct BattlePassInfo {
    int exp = 0, level = 0, issue = 0;
    int expRequired = 0;  // to leave this level; 0 while no season runs
};

// The seasonal battle pass. Wins and tasks give experience, experience gives levels, and each level has a reward on
// each of three tracks. Beyond the last level experience pays for a few extra boxes.
class BattlePassManager : public Singleton<BattlePassManager> {
public:
    using Levels = std::vector<const BattlePassLevelConfig*>;

    BattlePassManager();
    void Init();
    bool Unlock() const;  // the pass is open to the player
    void UpdateData();    // another season may have begun

    BattlePassSeason GetActivityInfo() const;      // the season that would begin now
    double LengthOfSeason(int64_t endTime) const;  // seconds
    BattlePassInfo GetBattlePassInfo() const;
    int64_t GetEndTime() const;
    const Levels& GetBattlePassLevelConfigs() const;  // of the running season
    const BattlePassLevelConfig* GetLevelConfigByIssueAndLevel(int issue, int level) const;
    int GetMaxLevel() const { return static_cast<int>(GetBattlePassLevelConfigs().size()); }
    bool IsMaxLevel() const;

    // One level at the most: the rest is carried. The source is a word for analytics.
    void AddExp(int expReward, const std::string& addType);
    void AddExpByWinGame();
    int GetLevelCost() const;  // gems
    bool BuyLevel();           // answers whether it was paid; the experience gathered so far is dropped

    bool IsPurchased(PassTrack track) const;  // the free one always is
    PassTrack GetPaidLevel() const;           // the best one that is
    void SetPurchased(PassTrack track);

    static const RewardItemBase& RewardOf(const BattlePassLevelConfig& level, PassTrack track);
    TrackClaims GetRewardData(int level) const;
    bool CheckCanClaimReward(int level, PassTrack stage) const;
    bool CheckHasReward() const;  // on a track; the extra box doesn't count
    // Answers whether it was due. The reward flies from `from`, unless it is a box: that opens in its own dialog.
    bool CollectReward(int level, PassTrack stage, SceneObject* from = nullptr);

    bool CheckRewardBoxOpen() const;
    bool OpenBox();  // answers whether one was due
    int GetBattlePassBoxOpenCount() const;
    int GetLastNeedExp() const;  // what an extra box costs

private:
    const Levels& LevelsOf(int issue) const;
    static void BattlePassRewardLogEvent(PassTrack state, const struct RewardDicts& granted);

    const BattlePassConst* _battlePassConst = nullptr;
    Dictionary<int, Levels> _battlePassInfo;  // by season
};
