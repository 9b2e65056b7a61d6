#include "lobby/screens/missions/MissionTaskManager.h"
#include "base/Numbers.h"
#include "battle/GameManager.h"
#include "core/EventDispatcher.h"
#include "core/Singletons.h"
#include "lobby/MissionTaskSystem.h"
#include "lobby/screens/missions/MissionTaskPanelUI.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/StatEvents.h"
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
                   &MissionTaskManager::_lobbyAlert, &MissionTaskManager::_currentTaskLine>();
}

void MissionTaskManager::OnStart() {
    if (lobbyButtonUI) lobbyButtonUI->OnClickEvent.Add<&MissionTaskManager::OnLobbyButtonClickEvent>(this);
    if (missionTaskPaneUI) {
        missionTaskPaneUI->OnModeSelectEvent.Add<&MissionTaskManager::SetupMissionTaskPane>(this);
        missionTaskPaneUI->OnCollectEvent.Add<&MissionTaskManager::OnRewardCollect>(this);
    }
    if (_currentTaskLine) _currentTaskLine->OnCollectEvent.Add<&MissionTaskManager::OnRewardCollect>(this);
    EventDispatcher::Of<OnStatCountEvent>().Add<&MissionTaskManager::OnStatCount>(this);
    GameManager::OnRevivedEvent.Add<&MissionTaskManager::OnRevived>(this);
    GameManager::OnGameEndEvent.Add<&MissionTaskManager::GameEndUpdate>(this);
    missionTaskSystem->LoadData();
    AlertCheck();
    ShowCurrentDailyTask();
    if (!std::exchange(MissionVisit::Instance().isNewLogIn, true)) TaskComplete(MissionTaskType::Game_Open, 1, true);
}

void MissionTaskManager::TaskComplete(MissionTaskType type, int progress, bool isDataSave) {
    missionTaskSystem->TaskComplete(type, progress);
    AlertCheck();
    ShowCurrentDailyTask();
    if (isDataSave) missionTaskSystem->SaveData();
}

void MissionTaskManager::OnStatCount(const OnStatCountEvent& count) {
    const int amount = ToInt(count.amount);
    switch (count.stat) {
    case StatEnum::AdWatchCount: return OnAdShowCompleteEvent(true);
    case StatEnum::ShopPurchaseCount: return TaskComplete(MissionTaskType::Shop_Purchase, amount, true);
    case StatEnum::MainStageChallenge: return TaskComplete(MissionTaskType::Start_Battle, amount, true);
    case StatEnum::MonsterKillCount: return TaskComplete(MissionTaskType::Defeat_Enemies, amount, true);
    case StatEnum::BossKillCount: return TaskComplete(MissionTaskType::Defeat_Boss, amount, true);
    default: return;
    }
}

void MissionTaskManager::OnAdShowCompleteEvent(bool isRV) {
    if (isRV) TaskComplete(MissionTaskType::Watch_Ads, 1, true);
}

void MissionTaskManager::ShowCurrentDailyTask() {
    if (!_currentTaskLine) return;
    MissionTaskData* daily = missionTaskSystem->GetMissionTaskDataByMode(MissionTaskMode::Daily);
    const MissionTaskInfo* task = daily ? daily->CurrentTaskInfo() : nullptr;
    _currentTaskLine->SetActive(task);
    if (!task) return;
    DailyTaskOpenEvent(*daily);
    MissionTaskInfo shown = *task;
    if (const int* sum = gameplayTaskInfos.Find(task->type)) shown.AddProgress(*sum);
    _currentTaskLine->SetupInfo(shown, daily->MissionTaskIndex(), static_cast<int>(daily->activeTaskInfos.size()),
                                missionTaskSystem->GetTaskMessage(task->type));
}

void MissionTaskManager::GamePlayTaskComplete(MissionTaskType type, int progress) {
    CountUp(gameplayTaskInfos[type], progress);
    ShowCurrentDailyTask();
}

void MissionTaskManager::GameEndUpdate() {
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
    const std::vector<MissionTaskMode> modes = missionTaskSystem->GetAlertActiveModes();
    if (missionTaskPaneUI) missionTaskPaneUI->AlertActive(modes);
    if (_lobbyAlert) _lobbyAlert->SetActive(!modes.empty());
}

void MissionTaskManager::OnRewardCollect(MissionTaskMode mode, MissionTaskType type, MissionReward reward) {
    MissionTaskData* data = missionTaskSystem->GetMissionTaskDataByMode(mode);
    MissionTaskInfo* task = data ? data->GetMissionTaskInfo(type) : nullptr;
    if (task && reward.isForAd) task->ForceComplete();
    if (!task || !task->CanCollect()) return;
    if (mode == MissionTaskMode::Daily) DailyTaskCompleteEvent(*task, *data);
    const int gems = missionTaskSystem->RewardCollect(*task, reward.isForAd ? 2 : 1);
    if (auto* flights = ItemSpawnerManager::Instance())
        flights->SpawnItem(ResourceType::Gem_Purple, gems, reward.place);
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
