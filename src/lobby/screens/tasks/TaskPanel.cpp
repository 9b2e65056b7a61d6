#include "lobby/screens/tasks/TaskPanel.h"
#include "config/tables/TaskTables.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "lobby/LobbyEvents.h"
#include "rewards/RewardManager.h"
#include "save/documents/StatEvents.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/screen/Tabs.h"
#include "ui/Widgets.h"

constexpr int FullTaskBar = 100;         // points
constexpr int RenewalGraceSeconds = 20;  // by then the new list has surely been drawn

template <auto Redraw, class View>
static void FollowTasks(View* view) {
    EventDispatcher::Of<OnTaskUpdateEvent>().Add<Redraw>(view);
    EventDispatcher::Of<OnStatDataUpdateEvent>().Add<Redraw>(view);
    EventDispatcher::Of<OnTaskRewardClaimedEvent>().Add<Redraw>(view);
    EventDispatcher::Of<OnTaskRewardBoxClaimedEvent>().Add<Redraw>(view);
}

void TaskItem::InitData(TaskType taskType, const TaskSaveData& task) {
    _taskType = taskType;
    _taskSaveData = task;
    Show(*task.TaskPoolConfig(), task.Progress, TaskManager::Instance().GetExpReward(task.TaskPoolId),
         task.GetStage() == TaskStage::Complete, task.IsClaimed);
}

void TaskItem::OnClaim() {
    const TaskSaveData task = _taskSaveData;  // the claim sorts another one into this row
    Fly(TaskManager::Instance().ClaimTask(_taskType, task));
}

void TaskRewardBox::SetInfo(const TaskBoxRewardConfig& config) {
    taskBoxRewardConfig = &config;
    Show(config.ExpRequired, config.Reward, TaskManager::Instance().CheckBoxStage(config));
}

void TaskPanel::Describe(Description& panel) {
    panel.Required<&TaskPanel::_popup, &TaskPanel::_tabs, &TaskPanel::dailyAlert, &TaskPanel::weeklyAlert,
                   &TaskPanel::taskRewardRoot, &TaskPanel::expText, &TaskPanel::timeLeftText, &TaskPanel::taskItems,
                   &TaskPanel::_list, &TaskPanel::getAllRewardButton>();
    panel.Operations<&TaskPanel::OnGetAllReward>();
}

void TaskPanel::OnStart() {
    FollowTasks<&TaskPanel::UpdateView>(this);
    _tabs->OnSelectEvent.Add<&TaskPanel::OnTab>(this);
    timeLeftText->OnEndEvent.Add<&TaskPanel::UpdateView>(this);
}

TaskType TaskPanel::ShownType() const { return _tabs->Selected() == 0 ? TaskType::Daily : TaskType::Weekly; }

void TaskPanel::Show() {
    _popup->Show();
    UpdateView();
}

void TaskPanel::OnTab() {
    UpdateView();
    RebuildLayout(_list->Object());
    _list->SetPosition({0, 1});
}

void TaskPanel::UpdateView() {
    if (!_popup->Object().IsActive()) return;
    const TaskManager& manager = TaskManager::Instance();
    const TaskType type = ShownType();
    const int points = manager.GetCurrentProgress(type);
    taskRewardRoot->Show<TaskRewardBox>(manager.GetBoxes(type), points, FullTaskBar);
    expText->text = Text(points);

    std::vector<TaskSaveData> tasks;
    for (const TaskStage stage : {TaskStage::Complete, TaskStage::InProgress, TaskStage::Claimed})
        std::ranges::copy(manager.GetTaskList(type, stage), std::back_inserter(tasks));
    taskItems->Show<TaskItem>(tasks, [type](TaskItem& row, const TaskSaveData& task) { row.InitData(type, task); });

    timeLeftText->RunFor(TaskManager::GetTimeLeft(type) + RenewalGraceSeconds);
    dailyAlert->SetActive(manager.CheckHasReward(TaskType::Daily));
    weeklyAlert->SetActive(manager.CheckHasReward(TaskType::Weekly));
    getAllRewardButton->SetInteractable(manager.CheckHasReward(type));
}

void TaskPanel::OnGetAllReward() {
    const RewardDicts granted = TaskManager::Instance().ClaimAll(ShownType());
    if (!granted.IsEmpty()) RewardManager::ShowReward(granted);
}

void TaskButtonRoot::Describe(Description& button) {
    button.Required<&TaskButtonRoot::alertTracker>();
    button.Operations<&TaskButtonRoot::OnClick>();
}

void TaskButtonRoot::OnStart() {
    FollowTasks<&TaskButtonRoot::UpdateAlert>(this);
    UpdateAlert();
    Object().SetActive(TaskManager::IsUnlocked());
}

void TaskButtonRoot::UpdateAlert() { alertTracker->SetActive(TaskManager::Instance().HasRewardInTask()); }

void TaskButtonRoot::OnClick() {
    if (TimeFetcher::Trusted() && TaskPanel::Instance()) TaskPanel::Instance()->Show();
}
