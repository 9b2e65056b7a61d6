#include "save/documents/CloudTaskData.h"
#include "base/Dictionary.h"
#include "config/tables/TaskTables.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "lobby/LobbyEvents.h"
#include "save/documents/CloudStatsData.h"
#include "store/SaveStore.h"
#include "toolkit/studio/StudioHelper.h"

constexpr TaskType taskCycles[]{TaskType::Daily, TaskType::Weekly};

void TaskSaveData::Describe(Description& task) {
    task.FieldNamed<&TaskSaveData::TaskPoolId>("td_d_id");
    task.FieldNamed<&TaskSaveData::IsClaimed>("td_d_re");
    task.FieldNamed<&TaskSaveData::Progress>("td_d_pr");
}

TaskStage TaskSaveData::GetStage() const {
    if (IsClaimed) return TaskStage::Claimed;
    return IsReached() ? TaskStage::Complete : TaskStage::InProgress;
}

void CloudTaskData::Describe(Description& tasks) {
    tasks.FieldNamed<&CloudTaskData::DailyTask>("td_d_d");
    tasks.FieldNamed<&CloudTaskData::WeeklyTask>("td_w_d");
    tasks.FieldNamed<&CloudTaskData::DailyRewardBox>("td_d_w");
    tasks.FieldNamed<&CloudTaskData::WeeklyRewardBox>("td_w_w");
    tasks.FieldNamed<&CloudTaskData::LastDailyTaskResetUtc>("td_dt_d");
    tasks.FieldNamed<&CloudTaskData::LastWeeklyTaskResetUtc>("td_wt_d");
}

void CloudTaskData::BringIntoRange() {
    for (const TaskType type : taskCycles)
        for (TaskSaveData& task : CycleOf(type).tasks) task.BringIntoRange();
}

CloudTaskData::Cycle CloudTaskData::CycleOf(TaskType type) {
    if (type == TaskType::Daily)
        return {DailyTask, DailyRewardBox, LastDailyTaskResetUtc, "DailyCompletedNotifiedTasks"};
    return {WeeklyTask, WeeklyRewardBox, LastWeeklyTaskResetUtc, "WeeklyCompletedNotifiedTasks"};
}

const std::vector<TaskSaveData>& CloudTaskData::GetTaskList(TaskType type) const {
    return type == TaskType::Daily ? DailyTask : WeeklyTask;
}

Date CloudTaskData::GetWeekStartUtc(Date time) {
    const int daysSinceMonday = (time.WeekDay() + 6) % 7;
    return time.Midnight().Plus(-daysSinceMonday * TimeFetcher::SecondsADay);
}

bool CloudTaskData::IsDue(TaskType type) const {
    return type == TaskType::Daily ? TimeFetcher::IsNewDay(LastDailyTaskResetUtc)
                                   : TimeFetcher::IsNewWeek(LastWeeklyTaskResetUtc);
}

void CloudTaskData::UpdateData(bool newDay) {
    if (!TimeFetcher::Trusted()) return;
    const bool isFirstUse = DailyTask.empty() || WeeklyTask.empty();
    bool isRenewed = false;
    for (const TaskType type : taskCycles) {
        if (isFirstUse || IsDue(type)) {
            if (!isFirstUse) LogEventUnCompletlTask(type);
            Refresh(type);
            isRenewed = true;
        } else if (newDay) {
            AddProgress(type, StatEnum::LoginDays, 1);
        }
    }
    if (isRenewed || newDay) Save();
    if (isRenewed) EventDispatcher::DispatchEvent(OnTaskUpdateEvent{});
}

void CloudTaskData::Refresh(TaskType type) {
    const Cycle cycle = CycleOf(type);
    cycle.lastReset = TimeFetcher::UtcNow();
    cycle.claimedBoxes.clear();
    cycle.tasks.clear();
    for (const int id : TaskPool::UpdateTaskList(type)) {
        TaskSaveData& task = cycle.tasks.emplace_back(TaskSaveData{{.TaskPoolId = id}});
        if (task.GetTaskStat() == StatEnum::LoginDays) task.Progress = 1;  // today counts
    }
    SaveStore::Save(cycle.announcedKey, std::vector<int>{});
}

void CloudTaskData::LogEventUnCompletlTask(TaskType type) const {
    std::string unfinished;
    for (const TaskSaveData& task : GetTaskList(type))
        if (task.TaskPoolConfig() && task.GetStage() == TaskStage::InProgress)
            unfinished += Text(unfinished.empty() ? "" : "|", task.TaskPoolId, ":", task.Progress, ":",
                               task.TaskPoolConfig()->TaskValue);
    StudioHelper::LogEvent("task_AbandonCheck", ToNode(std::map<std::string, std::string>{{"task_info", unfinished}}));
}

void CloudTaskData::UpdateProgress(StatEnum stat, float value, bool saveData) {
    for (const TaskType type : taskCycles) AddProgress(type, stat, value);
    if (saveData) Save();
}

void CloudTaskData::AddProgress(TaskType type, StatEnum stat, float value) {
    const Cycle cycle = CycleOf(type);
    const auto counting = std::ranges::find(cycle.tasks, stat, &TaskSaveData::GetTaskStat);
    if (counting != cycle.tasks.end()) counting->Advance(value);
    AnnounceCompleted(type);
}

void CloudTaskData::AnnounceCompleted(TaskType type) {
    const Cycle cycle = CycleOf(type);
    std::vector<int> complete;
    for (const TaskSaveData& task : cycle.tasks)
        if (task.GetStage() == TaskStage::Complete) complete.push_back(task.TaskPoolId);
    if (complete.empty()) return;
    auto announced = SaveStore::Load<std::vector<int>>(cycle.announcedKey);
    for (const int id : complete) {
        if (std::ranges::count(announced, id) > 0) continue;
        announced.push_back(id);
        SaveStore::Save(cycle.announcedKey, announced);
        EventDispatcher::DispatchEvent(OnTaskCompleteEvent{id});
    }
}

void CloudTaskData::SaveData() {
    if (!DailyTask.empty() && !WeeklyTask.empty()) Save();
}

bool CloudTaskData::IsBoxClaimed(TaskType type, int id) const {
    return std::ranges::count(type == TaskType::Daily ? DailyRewardBox : WeeklyRewardBox, id) > 0;
}

bool CloudTaskData::ClaimTaskReward(TaskType type, const TaskSaveData& task) {
    TaskSaveData* record = FindToClaim(CycleOf(type).tasks, task);
    if (!record || record->GetStage() != TaskStage::Complete) return false;
    record->IsClaimed = true;
    Save();
    EventDispatcher::DispatchEvent(OnTaskRewardClaimedEvent{});
    return true;
}

void CloudTaskData::ClaimBoxReward(TaskType type, int id) {
    CycleOf(type).claimedBoxes.push_back(id);
    Save();
    EventDispatcher::DispatchEvent(OnTaskRewardBoxClaimedEvent{});
}
