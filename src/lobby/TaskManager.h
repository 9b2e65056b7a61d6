#pragma once
#include "core/Singletons.h"
#include "rewards/RewardDicts.h"
#include "save/documents/CloudTaskData.h"

struct TaskBoxRewardConfig;
struct TaskConfig;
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
