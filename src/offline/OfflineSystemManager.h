#pragma once
#include "core/Singletons.h"
#include "rewards/RewardDicts.h"

// What a claim has paid, and for how long.
struct OfflineClaim {
    RewardDicts rewards;
    long long seconds = 0;
};

// What the idle board earns. From the moment that an arrangement is saved, cycles of a fixed length pass, up to a cap
// and whether the game runs or not. Each is worth gold by the board's rate, and one draw of goods. A claim pays them
// and ends the run.
class OfflineSystemManager : public Singleton<OfflineSystemManager> {
public:
    void Init();  // when the tables are loaded
    bool Unlock() const;
    bool HasReward() const { return Unlock() && GetOfflineTimeCount() > 0; }
    bool Arrangement() const { return Unlock() && !IsRunning(); }  // a new board waits for the player
    static bool IsRunning();
    bool CheckIsMaxOrIsNextDay() const;  // the run can only be claimed

    long long ElapsedSeconds() const;  // of the run, up to the cap
    long long CapSeconds() const;
    int GetOfflineTimeCount() const;  // its cycles; before the first visit, unpaid ones that light the dot
    long long SecondsToNextCycle() const;
    int UnbankedCycles() const;
    int GetColdCount(int rewardCycle) const;  // the gold that a claim pays with so many unbanked cycles

    // Begins a run at this rate. One that is under way keeps its start, and what it has earned at the old rate.
    void SaveArrangement(float goldPerMinute) const;
    std::optional<OfflineClaim> Claim();  // grants; nothing before the first cycle is over
    void ResetData();                     // ends the run
    void ForgetPlayer();                  // the next one finds no run, and is shown round

    int GMAddTimes = 0;  // seconds that developers add to the run

private:
    int GoldOf(int cycles) const;
    Dictionary<ResourceType, int> StatisticsReward(int rewardCycle) const;  // newly drawn, with what is pending
};
