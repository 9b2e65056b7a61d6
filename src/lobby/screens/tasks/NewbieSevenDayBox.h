#pragma once
#include "lobby/NewbieSevenDayManager.h"
#include "lobby/screens/tasks/ProgressBox.h"
#include "lobby/screens/tasks/TaskRow.h"

class Countdown;

// A task of the seven-day event.
class SevenDayTaskItem : public TaskRow {
public:
    void InitData(const NewbieSevenDayTaskSaveData& task);

private:
    void OnClaim() override;
    NewbieSevenDayTaskSaveData _taskSaveData;
};

// A box of the seven-day event. One that holds a tower shows its card.
class SevenDayRewadItem : public ProgressBox {
public:
    void SetInfo(const SevenDayBoxRewardConfig& config);

private:
    RewardDicts Claim() override { return NewbieSevenDayManager::ClaimBox(*_boxRewardConfig); }
    const SevenDayBoxRewardConfig* _boxRewardConfig = nullptr;
};

// The seven-day event: a tab for each day, that day's tasks, and the boxes. It closes when the event ends.
class NewbieSevenDayBox : public Component {
public:
    static void Describe(Description& box);

private:
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;
    void UpdateView();
    void UpdateTaskList();
    int DayCount() const { return static_cast<int>(_days.size()); }
    SceneObject& TabOf(int day) const { return *_days.at(static_cast<size_t>(day - 1)); }

    Ref<class Tabs> _tabs;
    std::vector<Ref<SceneObject>> _days;  // the tabs, from day 1
    Ref<TaskRewardRoot> rewardItems;
    Ref<class Label> expText;
    Ref<Countdown> timeLeftText;
    Ref<Rows> _taskItems;
    int _shownDay = 0;  // of the event
};

// The lobby's way to the event, for as long as that lasts.
class NewbieSevenDayMainIcon : public Component {
public:
    static void Describe(Description& icon);
    void OnNewbieSevenDayButtonClick();

private:
    void OnWake() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void UpdateAlert();

    Ref<Countdown> timeLeftText;
    Ref<SceneObject> alertObject;
    int _shownDay = 0;
};
