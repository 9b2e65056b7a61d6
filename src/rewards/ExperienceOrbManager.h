#pragma once
#include "core/Singletons.h"
#include "rewards/RewardDicts.h"

struct ChapteBoxConfig;

// One of the day's boxes that experience orbs fill.
struct ExpOrbBoxData {
    static void Describe(Description& box);
    const ChapteBoxConfig* Config() const;  // a box without one is never filled and never opened
    int NeedCount() const;                  // orbs that are still missing
    bool CanBeFilled() const { return !GetReward && NeedCount() > 0; }
    bool CanClaimReward() const { return !GetReward && Config() && NeedCount() == 0; }

    int Id = 0;  // ChapteBoxConfig
    int ExpOrbCount = 0;
    int Index = 0;           // in the day's row
    bool GetReward = false;  // it has been opened
};

struct ExpOrbData {
    static void Describe(Description& boxes);
    int Day = 0;  // that they are for, in UTC: 20260301
    std::vector<ExpOrbBoxData> ExpOrbBoxDataList;
};

// Cleared waves drop experience orbs into a pool. In the lobby it is poured into a row of boxes, which is set up anew
// every day. Boxes are named by their place in that row.
class ExperienceOrbManager : public Singleton<ExperienceOrbManager> {
public:
    struct Pouring {
        int box, count;
    };
    struct Opening {
        int baseRarity, lastRarity;  // from 1: as it stood in the lobby, and as it was drawn
        RewardDicts rewards;
    };

    ExperienceOrbManager();
    void Init();                           // from the store; on a new day with new boxes
    static bool CheckExperienceOrbOpen();  // the switch of orbs, their boxes and player levels
    void ForgetPlayer();                   // his orbs; what was opened today stays so
    static int GetBoxLevelTimes();
    static int SecondsToRefresh();  // until a little after midnight

    const ExpOrbData& GetExpOrbData() const { return _data; }
    const ExpOrbBoxData* FindBox(int index) const;
    int GetExperienceOrbCount() const { return _pool; }
    int GetNeedCount() const;  // of all boxes
    bool HasAvailableExpOrbBox() const;
    bool AreAllBoxesOpened() const;

    void InitGameData(int earnedOrbs);                             // a run begins or goes on
    void SpawnExperienceOrb(SceneObject& enemy, bool isLastWave);  // where a wave ended
    void AddExp(int box, int count);                               // from the pool
    std::vector<Pouring> PlanPouring() const;                      // each box is full before the next gets any
    std::vector<Pouring> Pour();

    std::optional<Opening> OpenBox(int box);  // draws its rarity and grants what that holds; only a full one, once
    static int UpdateRarity(const ChapteBoxConfig& config);  // draws one by its weights
    static RewardDicts GetRewardDicts(const ChapteBoxConfig& config, int rarity);

    // For developers.
    void AddExp(int count);
    void GMRefreshDailyChapterBox() { RefreshDailyChapterBoxesIfNeeded(true, true); }

private:
    void RefreshDailyChapterBoxesIfNeeded(bool force, bool resetPool);
    void SetPool(int orbs);
    void SaveBoxes() const;

    int _pool = 0;  // earned, and in no box yet
    ExpOrbData _data;
};
