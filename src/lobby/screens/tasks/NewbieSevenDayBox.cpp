#include "lobby/screens/tasks/NewbieSevenDayBox.h"
#include "config/tables/TaskTables.h"
#include "core/EventDispatcher.h"
#include "lobby/LobbyEvents.h"
#include "lobby/ui/PopBoxController.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/screen/Tabs.h"
#include "ui/Widgets.h"

template <auto Redraw, class View>
static void FollowSevenDays(View* view) {
    EventDispatcher::Of<OnNewbieSevenDayTaskUpdateEvent>().Add<Redraw>(view);
    EventDispatcher::Of<OnNewbieSevenDayBoxTaskCompleteEvent>().Add<Redraw>(view);
    EventDispatcher::Of<OnNewbieSevenDayBoxRewardGetEvent>().Add<Redraw>(view);
}

void SevenDayTaskItem::InitData(const NewbieSevenDayTaskSaveData& task) {
    _taskSaveData = task;
    const bool isComplete = task.GetStage(NewbieSevenDayManager::GetCurrentDay()) == SevenDayTaskStage::Complete;
    Show(*task.TaskPoolConfig(), task.Progress, task.ExpReward, isComplete, task.IsClaimed);
}

void SevenDayTaskItem::OnClaim() {
    const NewbieSevenDayTaskSaveData task = _taskSaveData;  // the claim sorts another one into this row
    Fly(NewbieSevenDayManager::ClaimTask(task));
}

void SevenDayRewadItem::SetInfo(const SevenDayBoxRewardConfig& config) {
    _boxRewardConfig = &config;
    Show(config.ExpRequired, config.Reward, NewbieSevenDayManager::CheckBoxStage(config));
    ShowAsCard();
}

void NewbieSevenDayBox::Describe(Description& box) {
    using Self = NewbieSevenDayBox;
    box.Required<&Self::_tabs, &Self::_days, &Self::rewardItems, &Self::expText, &Self::timeLeftText,
                 &Self::_taskItems>();
}

void NewbieSevenDayBox::OnWake() {
    FollowSevenDays<&NewbieSevenDayBox::UpdateView>(this);
    _tabs->OnSelectEvent.Add<&NewbieSevenDayBox::UpdateTaskList>(this);
    timeLeftText->OnEndEvent.Add<&Popup::Hide>(Get<Popup>());
}

void NewbieSevenDayBox::OnStart() {
    for (int day = 1; day <= DayCount(); ++day)
        TabOf(day).FindChild("Name")->Get<Label>()->text = Translated("NewbieSevenDay_ToggleDay", {day});
    timeLeftText->RunUntil(NewbieSevenDayManager::GetEndTime());
    _tabs->Select(std::clamp(NewbieSevenDayManager::GetCurrentDay(), 1, DayCount()) - 1);
    UpdateView();
}

void NewbieSevenDayBox::OnFrame() {
    if (_shownDay != NewbieSevenDayManager::GetCurrentDay()) UpdateView();
}

void NewbieSevenDayBox::UpdateView() {
    _shownDay = NewbieSevenDayManager::GetCurrentDay();
    const int points = NewbieSevenDayManager::GetCurrentExp();
    const auto& boxes = NewbieSevenDayManager::Instance().GetBoxRewardConfigs();
    const int fullBar = boxes.empty() ? 0 : boxes.back()->ExpRequired;
    rewardItems->Show<SevenDayRewadItem>(boxes, points, fullBar);
    expText->text = Text(points, "/", fullBar);

    for (int day = 1; day <= DayCount(); ++day) {
        _tabs->SetLocked(day - 1, day > _shownDay);
        TabOf(day).FindChild("Badge")->SetActive(NewbieSevenDayManager::HasCompleteTask(day));
    }
    UpdateTaskList();
}

void NewbieSevenDayBox::UpdateTaskList() {
    using enum SevenDayTaskStage;
    const int today = NewbieSevenDayManager::GetCurrentDay();
    std::vector<NewbieSevenDayTaskSaveData> tasks;
    for (const SevenDayTaskStage stage : {Complete, InProgress, Claimed, Locked})
        for (const auto& task : NewbieSevenDayManager::GetTaskList(_tabs->Selected() + 1))
            if (task.GetStage(today) == stage) tasks.push_back(task);
    _taskItems->Show<SevenDayTaskItem>(tasks, [](SevenDayTaskItem& row, const auto& task) { row.InitData(task); });
}

void NewbieSevenDayMainIcon::Describe(Description& icon) {
    icon.Required<&NewbieSevenDayMainIcon::timeLeftText, &NewbieSevenDayMainIcon::alertObject>();
    icon.Operations<&NewbieSevenDayMainIcon::OnNewbieSevenDayButtonClick>();
}

void NewbieSevenDayMainIcon::OnWake() { FollowSevenDays<&NewbieSevenDayMainIcon::UpdateAlert>(this); }

void NewbieSevenDayMainIcon::OnEnable() {
    timeLeftText->RunUntil(NewbieSevenDayManager::GetEndTime());
    UpdateAlert();
}

void NewbieSevenDayMainIcon::OnLateFrame() {
    if (!NewbieSevenDayManager::IsActive()) Object().SetActive(false);
    else if (_shownDay != NewbieSevenDayManager::GetCurrentDay()) UpdateAlert();  // the new day's tasks may be done
}

void NewbieSevenDayMainIcon::UpdateAlert() {
    _shownDay = NewbieSevenDayManager::GetCurrentDay();
    alertObject->SetActive(NewbieSevenDayManager::Instance().CheckHasReward());
}

void NewbieSevenDayMainIcon::OnNewbieSevenDayButtonClick() {
    PopBoxController::Instance().OpenBox("UI/NewbieSevenDay/NewbieSevenDayBox");
}
