#pragma once
#include "base/Date.h"
#include "lobby/TaskPool.h"
#include "save/backend/ServerBaseData.h"

enum class TaskStage { Claimed, InProgress, Complete };

struct TaskSaveData : PoolTask {
    static void Describe(Description& task);
    TaskStage GetStage() const;
    bool IsLike(const TaskSaveData& other) const { return TaskPoolId == other.TaskPoolId; }
};

// This day's and this week's tasks, and the boxes that were taken on the way. Each list is drawn anew when its time is
// over: at midnight UTC, and on Monday.
class CloudTaskData : public ServerBaseData {
public:
    static void Describe(Description& tasks);
    static Date GetWeekStartUtc(Date time);

    void UpdateData(bool newDay);  // with a new day, the lists that stay count it as a login
    // Only the first task that counts this statistic gains, in each list.
    void UpdateProgress(StatEnum stat, float value, bool saveData);
    void SaveData();  // once there are lists

    const std::vector<TaskSaveData>& GetTaskList(TaskType type) const;
    bool IsBoxClaimed(TaskType type, int id) const;
    // Marks that very record, or for a copy the first unclaimed one of its id. Answers whether it was there to claim.
    bool ClaimTaskReward(TaskType type, const TaskSaveData& task);
    void ClaimBoxReward(TaskType type, int id);

    std::vector<TaskSaveData> DailyTask, WeeklyTask;
    std::vector<int> DailyRewardBox, WeeklyRewardBox;
    Date LastDailyTaskResetUtc, LastWeeklyTaskResetUtc;

private:
    struct Cycle {
        std::vector<TaskSaveData>& tasks;
        std::vector<int>& claimedBoxes;
        Date& lastReset;
        const char* announcedKey;  // of the save store: the tasks whose completion this device has told
    };
    Cycle CycleOf(TaskType type);
    void BringIntoRange() override;
    bool IsDue(TaskType type) const;
    void Refresh(TaskType type);
    void LogEventUnCompletlTask(TaskType type) const;
    void AddProgress(TaskType type, StatEnum stat, float value);
    void AnnounceCompleted(TaskType type);  // each task once
};
