#pragma once
#include "base/Dictionary.h"
#include "config/RewardCells.h"
#include "offline/OfflineGridData.h"

// All that the idle board keeps among the preferences: everything but the pieces on it.
struct OfflineSystemData {
    static bool Guide();  // the player has been there
    static void SetGuide();
    static void ResetGuide();

    // Unix seconds by the trusted clock. One that is set back by some hours stands still until it has caught up, so
    // that none is taken away or paid twice.
    static long long Now();
    static void NoteNow();

    static long long OverOfflineTime();  // when the board began to run; 0 while it doesn't
    static long long SecondsRunning();   // since then
    static void SetOverOfflineTime(long long seconds);
    static bool UpdateOverOfflineTime();  // begins a run, unless there is one

    static int AlreadyGetRewardCycle();  // of this run, that are in the pending rewards
    static void SetAlreadyGetRewardCycle(int cycles);
    static Dictionary<ResourceType, int> PendingRewards();
    static void SetPendingRewards(const Dictionary<ResourceType, int>& rewards);
    static float GetGoldPerMinute();
    static void SetGoldPerMinute(float rate);

    static int GetEnteringTimes();
    static void UpdateEnteringTimes();
    static void SetCurrentEnteringTimes(int count);

    static std::vector<int> GetPutUnitInfo();  // the offers that stand on the saved board, by their index
    static void UpdatePutUnitInfo(const std::vector<int>& indexes);

    static int GetTodayGridIndex();  // Sunday is 0
    static int CurrentGridIndex();   // of the run's board, which stays over midnight
    static void UpdateCurrentGridIndex();

    static const std::vector<OfflineGridInfo>& GridList();         // a whole week
    static void SetGridList(std::vector<OfflineGridInfo> boards);  // by remote values; less than a week doesn't count
};
