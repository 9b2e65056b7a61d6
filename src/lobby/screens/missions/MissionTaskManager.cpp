#include "lobby/screens/missions/MissionTaskManager.h"
#include "assets/Template.h"
#include "core/Singletons.h"
#include "lobby/MissionTaskSystem.h"
#include "lobby/screens/missions/MissionTaskPanelUI.h"
#include "services/GameEventManager.h"
#include "store/Preferences.h"
#include "toolkit/Counters.h"
#include "ui/Widgets.h"

namespace {
constexpr const char *LastTaskResetDateTimeKey = "LastTaskResetDateTimeKey",
                     *LastOpenDailyTaskIndexKey = "LastOpenDailyTaskIndexKey",
                     *LastCompleteDailyTaskIndexKey = "lastCompleteDailyTaskIndexKey";

// Lasts as long as the game runs, however often the lobby comes and goes.
struct MissionVisit : Singleton<MissionVisit> {
    bool isNewLogIn = false;  // it has been counted
};
}

void MissionTaskManager::Describe(Description& manager) {
    manager.Required<&MissionTaskManager::missionTaskSystem>();
    manager.Fields<&MissionTaskManager::missionTaskPaneUI, &MissionTaskManager::lobbyButtonUI,
                   &MissionTaskManager::_currentTaskLine>();
}

void MissionTaskManager::OnStart() {
    if (lobbyButtonUI) lobbyButtonUI->OnClickEvent.Add<&MissionTaskManager::OnLobbyButtonClickEvent>(this);
    if (missionTaskPaneUI) {
        missionTaskPaneUI->OnModeSelectEvent.Add<&MissionTaskManager::SetupMissionTaskPane>(this);
        missionTaskPaneUI->OnCollectEvent.Add<&MissionTaskManager::OnRewardCollect>(this);
    }
    if (_currentTaskLine) _currentTaskLine->OnCollectEvent.Add<&MissionTaskManager::OnRewardCollect>(this);
    missionTaskSystem->LoadData();
    ShowCurrentDailyTask();
    if (!std::exchange(MissionVisit::Instance().isNewLogIn, true)) TaskComplete(MissionTaskType::Game_Open, 1, true);
}

void MissionTaskManager::TaskComplete(MissionTaskType type, int progress, bool isDataSave) {
    missionTaskSystem->TaskComplete(type, progress);
    AlertCheck();
    ShowCurrentDailyTask();
    if (isDataSave) missionTaskSystem->SaveData();
}

void MissionTaskManager::OnAdShowCompleteEvent(bool isRV) {
    if (isRV) TaskComplete(MissionTaskType::Watch_Ads, 1, true);
}

MissionTaskInfo* MissionTaskManager::CurrentDailyTask() const {
    MissionTaskData* daily = missionTaskSystem->GetMissionTaskDataByMode(MissionTaskMode::Daily);
    return daily ? daily->CurrentTaskInfo() : nullptr;
}

void MissionTaskManager::ShowCurrentDailyTask() {
    if (!_currentTaskLine) return;
    const MissionTaskInfo* task = CurrentDailyTask();
    _currentTaskLine->SetActive(task);
    if (!task) return;
    const MissionTaskData& daily = *missionTaskSystem->GetMissionTaskDataByMode(MissionTaskMode::Daily);
    _currentTaskLine->SetupInfo(*task, daily.MissionTaskIndex(), static_cast<int>(daily.activeTaskInfos.size()),
                                missionTaskSystem->GetTaskMessage(task->type));
}

void MissionTaskManager::GamePlayTaskComplete(MissionTaskType type, int progress) {
    CountUp(gameplayTaskInfos[type], progress);
    MissionTaskInfo* task = CurrentDailyTask();
    if (!task || task->type != type || task->IsComplete) return;
    if (!_dailyProgressBeforeGame) _dailyProgressBeforeGame = task->progress;
    task->AddProgress(progress);
    ShowCurrentDailyTask();
}

void MissionTaskManager::GameEndUpdate() {
    // The sums include what the current daily mission has already been given.
    const std::optional<int> before = std::exchange(_dailyProgressBeforeGame, std::nullopt);
    if (before && CurrentDailyTask()) CurrentDailyTask()->SetProgress(*before);
    for (const auto& [type, sum] : std::exchange(gameplayTaskInfos, {})) TaskComplete(type, sum, false);
    missionTaskSystem->SaveData();
}

void MissionTaskManager::OnLobbyButtonClickEvent() {
    for (const MissionTaskData& data : Living(missionTaskSystem->missionTaskDataList))
        if (!data.IsTaskComplete()) return ShowMissionTaskPane(data.mode);
    ShowMissionTaskPane(MissionTaskMode::Daily);
}

void MissionTaskManager::ShowMissionTaskPane(MissionTaskMode mode) {
    if (!missionTaskPaneUI) return;
    missionTaskPaneUI->Show();
    SetupMissionTaskPane(mode);
}

void MissionTaskManager::SetupMissionTaskPane(MissionTaskMode mode) {
    MissionTaskData* data = missionTaskSystem->GetMissionTaskDataByMode(mode);
    if (missionTaskPaneUI && data) missionTaskPaneUI->Setup(*missionTaskSystem, *data);
    AlertCheck();
}

void MissionTaskManager::AlertCheck() {
    if (missionTaskPaneUI) missionTaskPaneUI->AlertActive(missionTaskSystem->GetAlertActiveModes());
}

void MissionTaskManager::OnRewardCollect(MissionTaskMode mode, MissionTaskType type) {
    MissionTaskData* data = missionTaskSystem->GetMissionTaskDataByMode(mode);
    if (MissionTaskInfo* task = data ? data->GetMissionTaskInfo(type) : nullptr) {
        if (task == CurrentDailyTask() && task->CanCollect()) _dailyProgressBeforeGame.reset();
        data->RewardCollect(*task);
    }
    ShowCurrentDailyTask();
    SetupMissionTaskPane(mode);
}

void MissionTaskManager::DailyTaskOpenEvent(MissionTaskData& dailyMissionData) {
    const MissionTaskInfo* task = dailyMissionData.CurrentTaskInfo();
    const std::string cycle = dailyMissionData.GetTaskResetDateTime();
    const int index = dailyMissionData.MissionTaskIndex();
    const bool isKnown = Preferences::GetText(LastTaskResetDateTimeKey) == cycle &&
                         Preferences::GetInt(LastOpenDailyTaskIndexKey, -1) == index;
    if (!task || isKnown) return;
    GameEventManager::OnDailyTaskStart(ToNode(task->type).text);
    Preferences::SetText(LastTaskResetDateTimeKey, cycle);
    Preferences::SetInt(LastOpenDailyTaskIndexKey, index);
}

void MissionTaskManager::DailyTaskCompleteEvent(const MissionTaskInfo& task, const MissionTaskData& dailyMissionData) {
    const int index = dailyMissionData.MissionTaskIndex();
    if (!task.IsComplete || Preferences::GetInt(LastCompleteDailyTaskIndexKey, -1) == index) return;
    GameEventManager::OnDailyTaskComplete(ToNode(task.type).text, Text("GEM_", task.rewardAmount));
    Preferences::SetInt(LastCompleteDailyTaskIndexKey, index);
}
