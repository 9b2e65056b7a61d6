#pragma once
#include "lobby/screens/tasks/ProgressBox.h"
#include "lobby/screens/tasks/TaskRow.h"
#include "toolkit/Singletons.h"

// A daily or weekly task in the panel.
class TaskItem : public TaskRow {
public:
    void InitData(TaskType taskType, const TaskSaveData& task);

private:
    void OnClaim() override;
    TaskType _taskType = TaskType::Daily;
    TaskSaveData _taskSaveData;
};

// A box on the bar of the day or the week.
class TaskRewardBox : public ProgressBox {
public:
    void SetInfo(const TaskBoxRewardConfig& config);

private:
    RewardDicts Claim() override { return TaskManager::Instance().ClaimBox(*taskBoxRewardConfig); }
    const TaskBoxRewardConfig* taskBoxRewardConfig = nullptr;
};

// The day's and the week's tasks, each on a tab: those that can be claimed first, the claimed ones last.
class TaskPanel : public SingletonNonpersistent<TaskPanel> {
public:
    static void Describe(Description& panel);
    void Show();
    void UpdateView();
    void OnGetAllReward();

private:
    void OnStart() override;
    void OnTab();
    TaskType ShownType() const;

    Ref<class Popup> _popup;
    Ref<class Tabs> _tabs;
    Ref<SceneObject> dailyAlert, weeklyAlert;
    Ref<TaskRewardRoot> taskRewardRoot;
    Ref<class Label> expText;
    Ref<class Countdown> timeLeftText;
    Ref<Rows> taskItems;
    Ref<class ScrollView> _list;
    Ref<class Button> getAllRewardButton;
};

// The lobby's way to the tasks, with a red dot while something waits there.
class TaskButtonRoot : public Component {
public:
    static void Describe(Description& button);
    void OnClick();

private:
    void OnStart() override;
    void UpdateAlert();

    Ref<SceneObject> alertTracker;
};
