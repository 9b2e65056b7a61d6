#pragma once
#include "core/Singletons.h"
#include "rewards/RewardDicts.h"
#include "save/documents/CloudTaskData.h"

struct TaskBoxRewardConfig;
struct TaskConfig;
struct TaskPoolConfig;
enum class BoxStage { Locked, Claimable, Claimed };

// Daily and weekly tasks. A claimed task pays its reward and gives points, which open its cycle's boxes and go to the
// battle pass as well.
class TaskManager : public Singleton<TaskManager> {
public:
    using Boxes = std::vector<const TaskBoxRewardConfig*>;

    TaskManager();
    void Init();  // once the tables are loaded
    static bool IsUnlocked();
    void UpdateData(bool newDay);
    std::vector<int> UpdateTaskList(TaskType taskType) const;  // draws one task for each of its slots

    // What holds for every task of the pool, the seven-day event's too.
    static std::vector<int> GetGroup(int taskGroup);
    static int GetTaskPoolId(const std::vector<int>& candidates);  // a weighted draw; -1 when there are none
    static bool CheckAddWeight(int userConditionType, int value);
    static StatEnum GetTaskStat(int taskPoolId);  // None for one that the tables don't know
    static std::string GetDescription(const TaskPoolConfig& task);
    static bool IsReached(int taskPoolId, float progress);
    static float Advanced(float progress, float amount);  // their sum, kept finite and at least 0

    const TaskConfig* GetTaskConfigByTaskPoolId(int taskPoolId) const;  // the slot that may draw it, or none
    int GetExpReward(int taskPoolId) const;
    std::vector<TaskSaveData> GetTaskList(TaskType taskType) const;  // those that the tables still know
    std::vector<TaskSaveData> GetTaskList(TaskType taskType, TaskStage stage) const;
    int GetCurrentProgress(TaskType taskType) const;  // points
    static int GetTimeLeft(TaskType taskType);        // seconds; 0 while the clock isn't trusted

    const Boxes& GetBoxes(TaskType taskType) const;  // the cheapest first
    BoxStage CheckBoxStage(const TaskBoxRewardConfig& box) const;
    Boxes GetAllClaimRewardBoxList(TaskType taskType) const;
    bool CheckHasReward(TaskType taskType) const;
    bool HasRewardInTask() const;

    // These grant, and answer what: nothing for what can't be claimed.
    RewardDicts ClaimTask(TaskType taskType, const TaskSaveData& task);
    RewardDicts ClaimBox(const TaskBoxRewardConfig& box);
    RewardDicts ClaimAll(TaskType taskType);  // the tasks, then the boxes that they lead to

private:
    void OnNewDay() { UpdateData(true); }
    bool ClaimedTaskReward(TaskType taskType, const TaskSaveData& task);
    void ClaimedBoxReward(const TaskBoxRewardConfig& box);

    std::map<int, const TaskConfig*> _taskDict;  // slots by pool id
    Boxes _dailyTaskRewardConfigs, _weeklyTaskRewardConfigs;
};
