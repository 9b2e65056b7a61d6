/*
 * Runs a timed event whose state lives in a saved document. UpdateOnEnterOrWin draws the tasks and
 * opens the event, the claim methods mark and pay, and the rest is worked out afresh from the
 * document, the tables and the time. Init has to fill the box list before CheckHasReward can see
 * any box. Whether the event is active follows from GetEndTime alone, by way of GetTimeLeft.
 */
#include "lobby/NewbieSevenDayManager.h"
#include "base/Numbers.h"
#include "config/ConfigManager.h"
#include "config/tables/TaskTables.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "lobby/TaskManager.h"
#include "rewards/RewardManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/StatEvents.h"
#include "toolkit/StableSort.h"

static CloudNewbieSevenDayData& EventDocument() { return NakamaManager::GetData<CloudNewbieSevenDayData>(); }
static const NewbieSevenDayTaskConst* EventConstants() { return ConfigManager::GetConfig<NewbieSevenDayTaskConst>(); }

NewbieSevenDayManager::NewbieSevenDayManager() {
    EventDispatcher::Of<OnNewDayEvent>().Add<&NewbieSevenDayManager::OnNewDay>(this);
}

void NewbieSevenDayManager::OnNewDay() {
    if (IsActive()) EventDocument().NewDay();
}

void NewbieSevenDayManager::Init() {
    // Emptied first, so that a second Init doesn't list boxes twice. The list points at rows of
    // the table and doesn't own them.
    _boxRewardList.clear();
    for (const auto& box : ConfigManager::GetConfig<SevenDayBoxRewardConfigTable>()->Rows())
        if (box.SevendayId == EventConstants()->SdNewuserId) _boxRewardList.push_back(&box);
    StableSort(_boxRewardList, &SevenDayBoxRewardConfig::ExpRequired);
}

// Chapter and stage are each compared on their own.
bool NewbieSevenDayManager::CheckUnlock() {
    const auto& place = NakamaManager::GetData<CloudChapterData>();
    // Without constants the event stays locked, which also keeps UpdateOnEnterOrWin from reading
    // them when they are absent.
    return EventConstants() && place.ChapterIndex >= EventConstants()->SdNuUnlockChapter &&
           place.ChapterStageIndex >= EventConstants()->SdNuUnlockChapterIndex;
}

// An empty group gives -1.
static int PickTaskPoolIdByGroup(int taskGroup) { return TaskPool::GetTaskPoolId(TaskPool::GetGroup(taskGroup)); }

void NewbieSevenDayManager::UpdateOnEnterOrWin() {
    CloudNewbieSevenDayData& event = EventDocument();
    // A document that already has data is left alone, so this can be called at each entry or win
    // without drawing the tasks again.
    if (event.HasData() || !CheckUnlock()) return;
    // The tasks of all days are drawn now, each with its unlock day, and not day by day.
    for (const SevenDayTaskConfig& row : ConfigManager::GetConfig<SevenDayTaskConfigTable>()->Rows())
        if (row.SevendayId == EventConstants()->SdNewuserId)
            event.AddTask(PickTaskPoolIdByGroup(row.TaskPoolGroup), row.UnlockDay, row.ExpReward);
    // The tasks and the start time are in place before the first day is counted, and saving comes
    // last so that it covers all of it.
    event.Open(TimeFetcher::UtcNow());
    event.NewDay();
    event.SaveData();
}

Date NewbieSevenDayManager::GetEndTime() {
    // Both are needed below: the document for the start, the constants for the length.
    if (!EventDocument().HasData() || !EventConstants()) return {};
    // Counted from a midnight, not from the hour of the start. With a length of 7, an event begun
    // on the 1st at 15:00 ends as the 8th begins.
    return TimeFetcher::PutRight(EventDocument().StartTimeUtc)
        .Midnight()
        .Plus(EventConstants()->SdNewuserTime * TimeFetcher::SecondsADay);
}

// An end that has passed gives a negative number, which becomes 0, and IsActive takes 0 as over.
int NewbieSevenDayManager::GetTimeLeft() { return std::max(ToInt(TimeFetcher::SecondsUntil(GetEndTime())), 0); }

int NewbieSevenDayManager::GetCurrentDay() {
    return EventDocument().GetCurrentDay(TimeFetcher::UtcNow(), GetEndTime());
}

int NewbieSevenDayManager::GetCurrentExp() { return EventDocument().GetCurrentExp(); }

std::vector<NewbieSevenDayTaskSaveData> NewbieSevenDayManager::GetTaskList(int day) {
    // This is a copy, so dropping entries leaves the saved list whole.
    std::vector<NewbieSevenDayTaskSaveData> tasks = EventDocument().TaskList;
    std::erase_if(tasks,
                  [day](const auto& task) { return task.UnlockDay != day || task.GetTaskStat() == StatEnum::None; });
    return tasks;
}

static bool IsComplete(const NewbieSevenDayTaskSaveData& task) {
    return task.GetStage(NewbieSevenDayManager::GetCurrentDay()) == SevenDayTaskStage::Complete;
}

bool NewbieSevenDayManager::HasCompleteTask(int day) { return std::ranges::any_of(GetTaskList(day), IsComplete); }

BoxStage NewbieSevenDayManager::CheckBoxStage(const SevenDayBoxRewardConfig& box) {
    // Asked first, because the points stay above the requirement after the claim and the box would
    // look claimable again.
    if (EventDocument().IsBoxClaimed(box.Id)) return BoxStage::Claimed;
    return GetCurrentExp() >= box.ExpRequired ? BoxStage::Claimable : BoxStage::Locked;
}

bool NewbieSevenDayManager::CheckHasReward() const {
    const auto isClaimable = [](const auto* box) { return CheckBoxStage(*box) == BoxStage::Claimable; };
    // Looks at the tasks of all days at once, where HasCompleteTask looks at one.
    return IsActive() && (std::ranges::any_of(EventDocument().TaskList, IsComplete) ||
                          std::ranges::any_of(_boxRewardList, isClaimable));
}

static RewardDicts GrantForEvent(RewardDicts rewards) {
    RewardManager::DistributeReward(rewards, Transaction::PlacementType::newbie_seven_day);
    return rewards;
}

RewardDicts NewbieSevenDayManager::ClaimTask(const NewbieSevenDayTaskSaveData& task) {
    // The document's claim stands last because it is the step that changes something; it is
    // reached only by a complete task of a running event, and its refusal pays nothing.
    if (!IsActive() || !IsComplete(task) || !EventDocument().ClaimTaskReward(task)) return {};
    return GrantForEvent(RewardManager::GetRewardDicts(task.TaskPoolConfig()->TaskReward));
}

RewardDicts NewbieSevenDayManager::ClaimBox(const SevenDayBoxRewardConfig& box) {
    if (!IsActive() || CheckBoxStage(box) != BoxStage::Claimable) return {};
    // Marked before it is paid, so that CheckBoxStage no longer answers Claimable for it.
    EventDocument().ClaimBoxReward(box.Id);
    return GrantForEvent(RewardManager::GetRewardDicts(box.Reward));
}
