#include "lobby/MissionTaskData.h"
#include "base/Numbers.h"
#include "core/TimeFetcher.h"
#include "platform/Device.h"
#include "store/Preferences.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/Wording.h"

// Each is followed by the name of the mode.
constexpr const char *TaskResetDateTimeKey = "task_reset_date_time", *ActiveTaskDataKey = "active_task_data_",
                     *CycleCountKey = "total_task_count_", *MissionIndexKey = "mission_task_index_";

void MissionTaskInfo::Describe(Description& task) {
    using Self = MissionTaskInfo;
    task.Fields<&Self::mode, &Self::type, &Self::target, &Self::targetIncremental, &Self::maxTarget,
                &Self::rewardAmount, &Self::progress, &Self::IsComplete, &Self::IsRewardCollect>();
}

float MissionTaskInfo::CurrentProgress() const {
    return target > 0 ? static_cast<float>(progress) / static_cast<float>(target) : 0;
}

void MissionTaskInfo::AddProgress(int amount) {
    if (!IsComplete) SetProgress(SaturatedSum(progress, amount));
}

void MissionTaskInfo::SetProgress(int value) {
    progress = std::min(value, target);
    IsComplete = value >= target;
}

void MissionTaskData::Describe(Description& data) {
    using Self = MissionTaskData;
    data.Fields<&Self::mode, &Self::MissionTaskLimit, &Self::allTaskProgress, &Self::taskResetMinutes,
                &Self::lastTaskTypes, &Self::infos>();
}

static double UtcOffset() { return Device::UtcOffsetSeconds(TimeFetcher::UtcNow().ToUnix()); }

std::string MissionTaskData::Key(const char* start) const { return start + ToNode(mode).text; }
int MissionTaskData::TotalTaskCount() const { return Preferences::GetInt(Key(CycleCountKey)); }
int MissionTaskData::MissionTaskIndex() const { return Preferences::GetInt(Key(MissionIndexKey)); }

void MissionTaskData::LoadData() {
    taskResetDateTime = SaveStore::Load<Date>(Key(TaskResetDateTimeKey));
    if (!SaveStore::Exists(Key(ActiveTaskDataKey)) || IsMissionTaskReset()) return BeginCycle();
    activeTaskInfos = SaveStore::Load<std::vector<MissionTaskInfo>>(Key(ActiveTaskDataKey));
}

void MissionTaskData::BeginCycle() {
    activeTaskInfos = GetTaskInfos(MissionTaskLimit, TotalTaskCount());
    if (mode != MissionTaskMode::Daily) VNTExtension::Shuffle(activeTaskInfos);
    taskResetDateTime = TimeFetcher::UtcNow().Plus(UtcOffset() + taskResetMinutes * 60.0).Midnight();
    SaveData();
    SaveStore::Save(Key(TaskResetDateTimeKey), taskResetDateTime);
    Preferences::SetInt(Key(MissionIndexKey), 0);
    Preferences::SetInt(Key(CycleCountKey), SaturatedSum(TotalTaskCount(), 1));
}

void MissionTaskData::SaveData() const { SaveStore::Save(Key(ActiveTaskDataKey), activeTaskInfos); }

std::vector<MissionTaskInfo> MissionTaskData::GetTaskInfos(int taskCount, int level) const {
    std::vector<MissionTaskInfo> patterns = infos, tasks;
    if (level != 0) VNTExtension::Shuffle(patterns);
    for (const MissionTaskInfo& pattern : patterns) {
        if (std::ssize(tasks) >= taskCount || std::ranges::count(lastTaskTypes, pattern.type) > 0) continue;
        const int target = SaturatedSum(pattern.target, SaturatedProduct(level, pattern.targetIncremental));
        tasks.push_back({.mode = mode, .type = pattern.type, .target = target, .rewardAmount = pattern.rewardAmount});
    }
    return tasks;
}

MissionTaskInfo* MissionTaskData::CurrentTaskInfo() {
    const auto index = static_cast<size_t>(MissionTaskIndex());
    return index < activeTaskInfos.size() ? &activeTaskInfos[index] : nullptr;
}

MissionTaskInfo* MissionTaskData::GetMissionTaskInfo(MissionTaskType type) {
    const auto task = std::ranges::find(activeTaskInfos, type, &MissionTaskInfo::type);
    return task == activeTaskInfos.end() ? nullptr : &*task;
}

int MissionTaskData::GetTaskCompleteCount() const {
    return static_cast<int>(std::ranges::count_if(activeTaskInfos, &MissionTaskInfo::IsComplete));
}

bool MissionTaskData::IsTaskComplete() const {
    return std::ranges::all_of(activeTaskInfos,
                               [](const auto& task) { return task.IsComplete && task.IsRewardCollect; });
}

bool MissionTaskData::Counts(MissionTaskType type) {
    return allTaskProgress || (CurrentTaskInfo() && CurrentTaskInfo()->type == type);
}

void MissionTaskData::TaskComplete(MissionTaskType type, int progress) {
    MissionTaskInfo* task = allTaskProgress ? GetMissionTaskInfo(type) : CurrentTaskInfo();
    if (task && task->type == type) task->AddProgress(progress);
}

bool MissionTaskData::RewardCollect(MissionTaskInfo& info) {
    if (!info.CanCollect()) return false;
    info.IsRewardCollect = true;
    if (!allTaskProgress) Preferences::SetInt(Key(MissionIndexKey), MissionTaskIndex() + 1);
    SaveData();
    return true;
}

std::string MissionTaskData::GetTaskResetDateTime() const { return taskResetDateTime.Format("MM/dd/yyyy HH:mm:ss"); }
double MissionTaskData::GetTimeSpanDistance() const {
    return TimeFetcher::TimeLeft(taskResetDateTime.Plus(-UtcOffset()), taskResetMinutes * 60.0);
}
bool MissionTaskData::IsMissionTaskReset() const { return RoundHalfEven(GetTimeSpanDistance()) <= 0; }

std::string MissionTaskData::GetTimeString() const {
    return WrittenTime(GetTimeSpanDistance(),
                       {{86400, "{0:D2}d [{1:D2}h ][{2:D2}m ]"}, {0, "[{1:D2}h ][{2:D2}m ]{3:D2}s"}});
}
