#pragma once
#include "base/Dictionary.h"
#include "lobby/MissionTaskData.h"
#include "scene/SceneObject.h"

// Counts what the player does into the missions, and keeps them. Every scene has one; the lobby's also fills their
// panel, and lets the player collect what they pay.
class MissionTaskManager : public Component {
public:
    static void Describe(Description& manager);

    void TaskComplete(MissionTaskType type, int progress, bool isDataSave);
    void OnAdShowCompleteEvent(bool isRV);
    // During a battle only the current daily mission shows it; at its end all hear of it.
    void GamePlayTaskComplete(MissionTaskType type, int progress);
    void GameEndUpdate();

    void OnLobbyButtonClickEvent();  // opens the first mode that isn't finished
    void ShowMissionTaskPane(MissionTaskMode mode);
    void OnRewardCollect(MissionTaskMode mode, MissionTaskType type, struct MissionReward reward);

    // Analytics hears once of each daily mission that comes up, and once of its end.
    static void DailyTaskOpenEvent(MissionTaskData& dailyMissionData);
    static void DailyTaskCompleteEvent(const MissionTaskInfo& task, const MissionTaskData& dailyMissionData);

private:
    void OnStart() override;
    void OnStatCount(const struct OnStatCountEvent& count);
    void OnRevived() { TaskComplete(MissionTaskType::Revive_Times, 1, true); }
    void SetupMissionTaskPane(MissionTaskMode mode);
    void AlertCheck();
    void ShowCurrentDailyTask();

    Ref<class MissionTaskSystem> missionTaskSystem;
    Ref<class MissionTaskPanelUI> missionTaskPaneUI;
    Ref<class Button> lobbyButtonUI;
    Ref<SceneObject> _lobbyAlert;
    Ref<class MissionTaskInfoUI> _currentTaskLine;
    Dictionary<MissionTaskType, int> gameplayTaskInfos;
};
