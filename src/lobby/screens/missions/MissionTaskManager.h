#pragma once
#include "base/Dictionary.h"
#include "lobby/MissionTaskData.h"
#include "scene/SceneObject.h"

// Counts what the player does into the missions, keeps them, and fills their panel.
class MissionTaskManager : public Component {
public:
    static void Describe(Description& manager);

    void TaskComplete(MissionTaskType type, int progress, bool isDataSave);
    void OnAdShowCompleteEvent(bool isRV);
    // During a battle only the current daily mission moves; at its end all hear of it, once.
    void GamePlayTaskComplete(MissionTaskType type, int progress);
    void GameEndUpdate();

    void OnLobbyButtonClickEvent();  // opens the first mode that isn't finished
    void ShowMissionTaskPane(MissionTaskMode mode);
    void OnRewardCollect(MissionTaskMode mode, MissionTaskType type);

    // Analytics hears once of each daily mission that comes up, and once of its end.
    static void DailyTaskOpenEvent(MissionTaskData& dailyMissionData);
    static void DailyTaskCompleteEvent(const MissionTaskInfo& task, const MissionTaskData& dailyMissionData);

private:
    void OnStart() override;
    void SetupMissionTaskPane(MissionTaskMode mode);
    void AlertCheck();
    void ShowCurrentDailyTask();
    MissionTaskInfo* CurrentDailyTask() const;

    Ref<class MissionTaskSystem> missionTaskSystem;
    Ref<class MissionTaskPanelUI> missionTaskPaneUI;
    Ref<class Button> lobbyButtonUI;
    Ref<class MissionTaskInfoUI> _currentTaskLine;
    Dictionary<MissionTaskType, int> gameplayTaskInfos;
    std::optional<int> _dailyProgressBeforeGame;
};
