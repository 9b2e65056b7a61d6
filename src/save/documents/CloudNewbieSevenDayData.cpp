#include "save/documents/CloudNewbieSevenDayData.h"
#include "base/Numbers.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "lobby/LobbyEvents.h"
#include "save/documents/CloudStatsData.h"
#include "toolkit/Counters.h"

void NewbieSevenDayTaskSaveData::Describe(Description& task) {
    task.FieldNamed<&NewbieSevenDayTaskSaveData::TaskPoolId>("nsd_t_id");
    task.FieldNamed<&NewbieSevenDayTaskSaveData::IsClaimed>("nsd_t_c");
    task.FieldNamed<&NewbieSevenDayTaskSaveData::Progress>("nsd_t_p");
    task.FieldNamed<&NewbieSevenDayTaskSaveData::UnlockDay>("nsd_t_u");
    task.FieldNamed<&NewbieSevenDayTaskSaveData::ExpReward>("nsd_t_e");
}

bool NewbieSevenDayTaskSaveData::IsLike(const NewbieSevenDayTaskSaveData& other) const {
    return TaskPoolId == other.TaskPoolId && UnlockDay == other.UnlockDay && ExpReward == other.ExpReward;
}

SevenDayTaskStage NewbieSevenDayTaskSaveData::GetStage(int currentDay) const {
    if (!IsUnlocked(currentDay)) return SevenDayTaskStage::Locked;
    if (IsClaimed) return SevenDayTaskStage::Claimed;
    return IsReached() ? SevenDayTaskStage::Complete : SevenDayTaskStage::InProgress;
}

void CloudNewbieSevenDayData::Describe(Description& event) {
    event.FieldNamed<&CloudNewbieSevenDayData::StartTimeUtc>("nsd_st");
    event.FieldNamed<&CloudNewbieSevenDayData::TaskList>("nsd_t_l");
    event.FieldNamed<&CloudNewbieSevenDayData::BoxRewardClaimed>("nsd_b_l");
    event.FieldNamed<&CloudNewbieSevenDayData::_hasData>("HasData");
}

void CloudNewbieSevenDayData::BringIntoRange() {
    _hasData = HasData();
    for (NewbieSevenDayTaskSaveData& task : TaskList) {
        task.BringIntoRange();
        task.ExpReward = std::max(task.ExpReward, 0);
    }
}

void CloudNewbieSevenDayData::AddTask(int taskPoolId, int unlockDay, int expReward) {
    TaskList.push_back({{.TaskPoolId = taskPoolId}, unlockDay, expReward});
    _hasData = true;
}

void CloudNewbieSevenDayData::SaveData() {
    if (HasData()) Save();
}

int CloudNewbieSevenDayData::GetDurationDays(Date endTime) const {
    if (!StartTimeUtc.IsSet()) return 0;
    const Date start = TimeFetcher::PutRight(StartTimeUtc);
    return std::max(ToInt((endTime.Midnight() - start.Midnight()) / TimeFetcher::SecondsADay), 0);
}

int CloudNewbieSevenDayData::GetCurrentDay(Date now, Date endTime) const {
    if (!StartTimeUtc.IsSet()) return 0;
    const int day = GetDurationDays(now) + 1, lastDay = GetDurationDays(endTime);
    return lastDay > 0 ? std::min(day, lastDay) : day;
}

int CloudNewbieSevenDayData::GetCurrentExp() const {
    int points = 0;
    for (const NewbieSevenDayTaskSaveData& task : TaskList)
        if (task.IsClaimed) CountUp(points, task.ExpReward);
    return points;
}

void CloudNewbieSevenDayData::NewDay() {
    if (TimeFetcher::Trusted()) UpdateTaskProgress(StatEnum::LoginDays, 1, true, true);
}

bool CloudNewbieSevenDayData::UpdateTaskProgress(StatEnum stat, float value, bool saveData, bool dispatchEvent) {
    if (value <= 0) return false;
    bool hasChanged = false;
    for (NewbieSevenDayTaskSaveData& task : TaskList) {
        if (task.IsClaimed || task.GetTaskStat() != stat) continue;
        task.Advance(value);
        hasChanged = true;
    }
    if (hasChanged && saveData) Save();
    if (hasChanged && dispatchEvent) EventDispatcher::DispatchEvent(OnNewbieSevenDayTaskUpdateEvent{});
    return hasChanged;
}

bool CloudNewbieSevenDayData::ClaimTaskReward(const NewbieSevenDayTaskSaveData& task) {
    NewbieSevenDayTaskSaveData* record = FindToClaim(TaskList, task);
    if (!record || std::exchange(record->IsClaimed, true)) return false;
    Save();
    EventDispatcher::DispatchEvent(OnNewbieSevenDayBoxTaskCompleteEvent{});
    return true;
}

bool CloudNewbieSevenDayData::IsBoxClaimed(int rewardId) const {
    return std::ranges::count(BoxRewardClaimed, rewardId) > 0;
}

void CloudNewbieSevenDayData::ClaimBoxReward(int rewardId) {
    if (IsBoxClaimed(rewardId)) return;
    BoxRewardClaimed.push_back(rewardId);
    Save();
    EventDispatcher::DispatchEvent(OnNewbieSevenDayBoxRewardGetEvent{});
}
