/*
 * Links the saved daily and weekly tasks with the config tables, and pays for tasks and boxes.
 * Init builds the lookup from a task to its slot and the two sorted box lists, which the other
 * methods rely on. Points are not kept as a number: they are summed from the claimed tasks, so
 * claiming a task is what moves its cycle's boxes towards Claimable. A claim is first marked in
 * the document and then paid.
 */
#include "lobby/TaskManager.h"
#include "base/Numbers.h"
#include "config/ConfigManager.h"
#include "config/tables/TaskTables.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "rewards/RewardManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/StatEvents.h"
#include "shop/BattlePassManager.h"
#include "toolkit/StableSort.h"
#include "toolkit/studio/StudioHelper.h"

namespace {
// ClaimTask fills this by position, so the order of the members has to match the list there.
struct TaskClaimReport {
    static void Describe(Description& claim) {
        claim.Fields<&TaskClaimReport::task_id, &TaskClaimReport::exp_reward, &TaskClaimReport::reward_info>();
    }
    int task_id, exp_reward;
    std::string reward_info;
};

// Filled by position in ClaimBox. Three numbers stand in a row, so a swapped pair would still
// compile and report wrong values.
struct BoxClaimReport {
    static void Describe(Description& claim) {
        claim.Fields<&BoxClaimReport::chest_type, &BoxClaimReport::chest_id, &BoxClaimReport::progress_required,
                     &BoxClaimReport::reward_info>();
    }
    int chest_type, chest_id, progress_required;
    std::string reward_info;
};
}

static CloudTaskData& TaskDocument() { return NakamaManager::GetData<CloudTaskData>(); }
static TaskType CycleOf(const TaskBoxRewardConfig& box) {
    // Whatever is not the daily type counts as weekly, so each box falls into exactly one of the
    // two lists.
    return box.BoxType == static_cast<int>(TaskType::Daily) ? TaskType::Daily : TaskType::Weekly;
}

// The result points at rows of the table and owns nothing. Boxes with equal requirements keep the
// table's order.
static TaskManager::Boxes SortedBoxesOf(TaskType taskType) {
    TaskManager::Boxes boxes;
    for (const TaskBoxRewardConfig& box : ConfigManager::GetConfig<TaskBoxRewardConfigTable>()->Rows())
        if (CycleOf(box) == taskType) boxes.push_back(&box);
    StableSort(boxes, &TaskBoxRewardConfig::ExpRequired);
    return boxes;
}

TaskManager::TaskManager() { EventDispatcher::Of<OnNewDayEvent>().Add<&TaskManager::OnNewDay>(this); }

// A slot that names a task wins over one that only has its group.
void TaskManager::Init() {
    // Emptied first, because emplace below would otherwise keep slots from an earlier Init.
    _taskDict.clear();
    for (const TaskConfig& slot : ConfigManager::GetConfig<TaskConfigTable>()->Rows()) {
        // Emplace leaves an existing entry alone, so among groups the first slot wins.
        for (const int id : TaskPool::GetGroup(slot.TaskPoolGroup)) _taskDict.emplace(id, &slot);
        // Assignment replaces what is there. If slot A has task 12 through its group and slot B
        // names it, B gets it in either order of the rows; if two slots name it, the later one
        // does.
        for (const int id : slot.TaskPool) _taskDict[id] = &slot;
    }
    _dailyTaskRewardConfigs = SortedBoxesOf(TaskType::Daily);
    _weeklyTaskRewardConfigs = SortedBoxesOf(TaskType::Weekly);
}

bool TaskManager::IsUnlocked() {
    const auto* constants = ConfigManager::GetConfig<TaskConst>();
    // Missing constants mean locked.
    return constants && NakamaManager::GetData<CloudChapterData>().ChapterIndex >= constants->UnlockChapter;
}

void TaskManager::UpdateData(bool newDay) {
    // Until the unlock chapter is reached the document isn't updated, not even on a new day.
    if (IsUnlocked()) TaskDocument().UpdateData(newDay);
}

const TaskConfig* TaskManager::GetTaskConfigByTaskPoolId(int taskPoolId) const {
    const auto slot = _taskDict.find(taskPoolId);
    return slot == _taskDict.end() ? nullptr : slot->second;
}

int TaskManager::GetExpReward(int taskPoolId) const {
    const TaskConfig* slot = GetTaskConfigByTaskPoolId(taskPoolId);
    // A task that no slot can draw any more is worth no points.
    return slot ? slot->ExpReward : 0;
}

std::vector<TaskSaveData> TaskManager::GetTaskList(TaskType taskType) const {
    // This is a copy, so the filters here and in the overload below don't touch the saved list.
    std::vector<TaskSaveData> tasks = TaskDocument().GetTaskList(taskType);
    std::erase_if(tasks, [](const TaskSaveData& task) { return task.GetTaskStat() == StatEnum::None; });
    return tasks;
}

std::vector<TaskSaveData> TaskManager::GetTaskList(TaskType taskType, TaskStage stage) const {
    std::vector<TaskSaveData> tasks = GetTaskList(taskType);
    std::erase_if(tasks, [stage](const TaskSaveData& task) { return task.GetStage() != stage; });
    return tasks;
}

int TaskManager::GetCurrentProgress(TaskType taskType) const {
    int points = 0;
    // Only claimed tasks count. With claimed tasks worth 10 and 20 and a complete one worth 30,
    // the progress is 30 until that one is claimed, then 60. The worth is read from the current
    // tables.
    for (const TaskSaveData& task : GetTaskList(taskType, TaskStage::Claimed)) points += GetExpReward(task.TaskPoolId);
    return points;
}

int TaskManager::GetTimeLeft(TaskType taskType) {
    if (!TimeFetcher::Trusted()) return 0;
    if (taskType == TaskType::Daily) return ToInt(TimeFetcher::SecondsUntil(TimeFetcher::NextMidnight()));
    // The week ends seven days after its start. With a start on Monday at midnight, Wednesday noon
    // leaves four and a half days, or 388800 seconds.
    const Date monday = CloudTaskData::GetWeekStartUtc(TimeFetcher::UtcNow());
    return ToInt(TimeFetcher::SecondsUntil(monday.Plus(7 * TimeFetcher::SecondsADay)));
}

const TaskManager::Boxes& TaskManager::GetBoxes(TaskType taskType) const {
    return taskType == TaskType::Daily ? _dailyTaskRewardConfigs : _weeklyTaskRewardConfigs;
}

BoxStage TaskManager::CheckBoxStage(const TaskBoxRewardConfig& box) const {
    // Comes before the points, since a claimed box still meets its requirement.
    if (TaskDocument().IsBoxClaimed(CycleOf(box), box.Id)) return BoxStage::Claimed;
    return GetCurrentProgress(CycleOf(box)) >= box.ExpRequired ? BoxStage::Claimable : BoxStage::Locked;
}

TaskManager::Boxes TaskManager::GetAllClaimRewardBoxList(TaskType taskType) const {
    // Copied because the boxes that can't be claimed are erased from it.
    Boxes boxes = GetBoxes(taskType);
    std::erase_if(boxes, [this](const auto* box) { return CheckBoxStage(*box) != BoxStage::Claimable; });
    return boxes;
}

bool TaskManager::CheckHasReward(TaskType taskType) const {
    return !GetTaskList(taskType, TaskStage::Complete).empty() || !GetAllClaimRewardBoxList(taskType).empty();
}

bool TaskManager::HasRewardInTask() const {
    // The cheap conditions come first; the stages are worked out only when both hold.
    return IsUnlocked() && TimeFetcher::Trusted() &&
           (CheckHasReward(TaskType::Daily) || CheckHasReward(TaskType::Weekly));
}

bool TaskManager::ClaimedTaskReward(TaskType taskType, const TaskSaveData& task) {
    // The points below depend on this succeeding, so a task that was already claimed can't feed
    // the battle pass twice.
    if (!TaskDocument().ClaimTaskReward(taskType, task)) return false;
    BattlePassManager::Instance().AddExp(GetExpReward(task.TaskPoolId), ToNode(task.GetTaskStat()).text);
    return true;
}

void TaskManager::ClaimedBoxReward(const TaskBoxRewardConfig& box) {
    // Marks the box only. The callers check its stage before and pay its reward after.
    TaskDocument().ClaimBoxReward(CycleOf(box), box.Id);
}

RewardDicts TaskManager::ClaimTask(TaskType taskType, const TaskSaveData& task) {
    const PoolTask claimed = task;  // it may be a record whose list changes now
    if (!ClaimedTaskReward(taskType, task)) return {};
    // Read through the copy, as the record passed in may have changed with the claim.
    const RewardDicts rewards = RewardManager::GetRewardDicts(claimed.TaskPoolConfig()->TaskReward);
    RewardManager::DistributeReward(rewards, Transaction::PlacementType::task);
    const int id = claimed.TaskPoolId;
    const TaskClaimReport report{id, GetExpReward(id), RewardManager::GetRewardString(rewards)};
    StudioHelper::LogEvent("task_RewardClaim", ToNode(report));
    return rewards;
}

RewardDicts TaskManager::ClaimBox(const TaskBoxRewardConfig& box) {
    // The stage is the only guard here, as marking the box reports no failure.
    if (CheckBoxStage(box) != BoxStage::Claimable) return {};
    ClaimedBoxReward(box);
    const RewardDicts rewards = RewardManager::GetRewardDicts(box.Reward);
    RewardManager::DistributeReward(rewards, Transaction::PlacementType::task);
    const BoxClaimReport report{box.BoxType, box.Id, box.ExpRequired, RewardManager::GetRewardString(rewards)};
    StudioHelper::LogEvent("task_ChestClaim", ToNode(report));
    return rewards;
}

RewardDicts TaskManager::ClaimAll(TaskType taskType) {
    RewardDicts rewards;
    // The loop runs over a copy of the list, so claiming inside it can't disturb it.
    for (const TaskSaveData& task : GetTaskList(taskType, TaskStage::Complete))
        if (ClaimedTaskReward(taskType, task))
            RewardManager::CollectRewardInfo(task.TaskPoolConfig()->TaskReward, rewards);
    // Asked for only now, because the tasks claimed above add points. With 40 points before and a
    // task worth 10 claimed here, a box that needs 50 is included.
    for (const TaskBoxRewardConfig* box : GetAllClaimRewardBoxList(taskType)) {
        ClaimedBoxReward(*box);
        rewards.MergeDict(RewardManager::GetRewardDicts(box->Reward));
    }
    // Tasks and boxes are paid together in one go, from the same merged rewards that are answered.
    RewardManager::DistributeReward(rewards, Transaction::PlacementType::task);
    return rewards;
}
