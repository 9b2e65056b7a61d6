#pragma once
#include "lobby/MissionTaskData.h"
#include "toolkit/Callback.h"

class Button;
class Label;

struct MissionReward {
    Ref<SceneObject> place;  // that its gems fly from
    bool isForAd = false;    // it does the rest of the mission, and doubles the gems
};
using MissionCollectEvent = Event<MissionTaskMode, MissionTaskType, MissionReward>;

// The tab of one mode. The selected one shows when its missions end.
class MissionTaskModeButtonUI : public Component {
public:
    static void Describe(Description& tab);
    void SetActive(bool isActive);
    void SetTimerText(std::string text);
    void AlertActive(bool isActive) { alertTracker->SetActive(isActive); }

    MissionTaskMode mode = MissionTaskMode::None;
    Ref<Button> button;

private:
    Ref<SceneObject> holder, activeBackground, inactiveBackground, alertTracker;
    Ref<Label> resetTimerText;
};

// A mission in the panel: under way, to be collected, or done with.
class MissionTaskItemUI : public Component {
public:
    static void Describe(Description& row);
    void Setup(const MissionTaskInfo& info, std::string message);
    void Collect() { OnCollectEvent.Raise(currentInfo.mode, currentInfo.type, {collectIcon}); }
    void AdsButtonClick();

    MissionCollectEvent OnCollectEvent;

private:
    Ref<Label> taskMessageText, progressText, rewardText;
    Ref<SceneObject> collectIcon;
    Ref<class Bar> progressBar;
    Ref<Button> adsButton;
    Ref<SceneObject> progressHolder, collectHolder, rewardHolder;
    Ref<class Sprite> progressFill, collectFill, rewardFill;
    MissionTaskInfo currentInfo;
};

// The missions, one mode at a time.
class MissionTaskPanelUI : public Component {
public:
    static void Describe(Description& panel);
    // Those still to be collected first; within each group, the furthest first.
    static std::vector<MissionTaskInfo> GetSorting(std::vector<MissionTaskInfo> infos);

    void Show();
    void Hide();
    void Setup(const class MissionTaskSystem& system, MissionTaskData& data);
    void AlertActive(const std::vector<MissionTaskMode>& modes);

    Event<bool> OnPanelShowEvent;
    Event<MissionTaskMode> OnModeSelectEvent;
    MissionCollectEvent OnCollectEvent;

private:
    void OnWake() override;
    void OnMode(MissionTaskMode mode) { OnModeSelectEvent.Raise(mode); }
    void OnCollect(MissionTaskMode mode, MissionTaskType type, MissionReward reward) {
        OnCollectEvent.Raise(mode, type, reward);
    }
    Routine CountDown(Ref<MissionTaskModeButtonUI> tab, Ref<MissionTaskData> data);

    Ref<class Popup> _popup;
    Ref<class ScrollView> scrollRect;
    std::vector<Ref<MissionTaskModeButtonUI>> buttons;
    Ref<class Rows> items;
    Ref<SceneObject> _oneByOneNote;
    Routine _countdown;
    bool isShow = false;
};

// The current daily mission in one line.
class MissionTaskInfoUI : public Component {
public:
    static void Describe(Description& widget);
    void SetupInfo(const MissionTaskInfo& info, int current, int max, const std::string& message);
    void ResetUI(float delay, Callback<> onStart);  // slides away, may be filled anew, and comes back
    void SetActive(bool isActive);
    void OnToggleBattleWindowEvent(bool state) { Object().SetActive(state && !isTaskComplete); }
    void Collect() { OnCollectEvent.Raise(currentInfo.mode, currentInfo.type, {collectIcon}); }

    MissionCollectEvent OnCollectEvent;

private:
    Ref<class CanvasGroup> canvasGroup;
    Ref<class Rectangle> holder;
    Ref<Button> button;
    Ref<SceneObject> incompleteBackground, completeBackground, collectIcon;
    Ref<Label> dayText, taskMessageText, rewardText;
    MissionTaskInfo currentInfo;
    bool isTaskComplete = false;
};
