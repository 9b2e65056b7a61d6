#pragma once
#include "assets/Content.h"
#include "base/Date.h"

// The names of both are part of stored keys and of what analytics hears.
enum class MissionTaskMode { None, Daily, Weekly, Monthly };
enum class MissionTaskType {
    None,
    Watch_Ads,
    Defeat_Enemies,
    Defeat_Boss,
    Start_Battle,
    Game_Open,
    Shop_Purchase,
    Revive_Times
};

// A mission, or the pattern that missions are made from.
struct MissionTaskInfo {
    static void Describe(Description& task);
    float CurrentProgress() const;  // 0 to 1
    bool CanCollect() const { return IsComplete && !IsRewardCollect; }
    void AddProgress(int amount);  // a complete one ignores it
    void SetProgress(int value);
    void ForceComplete() { SetProgress(target); }

    MissionTaskMode mode = MissionTaskMode::None;
    MissionTaskType type = MissionTaskType::None;
    int target = 0;
    int targetIncremental = 0;  // of a pattern: added for each earlier cycle
    int maxTarget = -1;
    int rewardAmount = 0;  // gems
    int progress = 0;
    bool IsComplete = false, IsRewardCollect = false;
};

// The missions of one mode. They are kept on the device and go by its own clock: a cycle ends at a local midnight, and
// is replaced when it is next loaded.
class MissionTaskData : public Asset {
public:
    static void Describe(Description& data);
    void LoadData();
    void SaveData() const;
    std::vector<MissionTaskInfo> GetTaskInfos(int taskCount, int level) const;  // new ones, after so many cycles

    int TotalTaskCount() const;  // cycles so far
    int MissionTaskIndex() const;
    MissionTaskInfo* CurrentTaskInfo();
    MissionTaskInfo* GetMissionTaskInfo(MissionTaskType type);  // the first of that kind
    int GetTaskCompleteCount() const;
    bool IsTaskComplete() const;  // all are collected

    bool Counts(MissionTaskType type);                      // now; later missions may wait for the current one
    void TaskComplete(MissionTaskType type, int progress);  // without saving
    bool RewardCollect(MissionTaskInfo& info);              // once; pays nothing itself

    std::string GetTaskResetDateTime() const;
    double GetTimeSpanDistance() const;  // seconds until the cycle ends
    bool IsMissionTaskReset() const;
    std::string GetTimeString() const;  // "01d 03h ", "05m 07s"

    MissionTaskMode mode = MissionTaskMode::None;
    int MissionTaskLimit = 5;
    bool allTaskProgress = false;                // otherwise they are done one after another
    int taskResetMinutes = 0;                    // the cycle ends at the start of the day that is reached after so long
    std::vector<MissionTaskType> lastTaskTypes;  // never drawn
    std::vector<MissionTaskInfo> infos;          // the patterns
    std::vector<MissionTaskInfo> activeTaskInfos;

private:
    std::string Key(const char* start) const;
    void BeginCycle();

    Date taskResetDateTime;
};
