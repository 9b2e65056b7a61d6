#pragma once
#include "toolkit/Singletons.h"

class Label;

// The room of the idle board. The player arranges the day's pieces there and starts the board; it then fires at a boss
// who never falls, and earns, until it is claimed.
class OfflineScene : public SingletonNonpersistent<OfflineScene> {
public:
    static void Describe(Description& scene);

    void OnSaveButtonClicked();
    void OnClaimButtonClicked();
    void OnResetButtonClicked();
    void OnSetboardButtonClicked();
    void OnHomeButtonClicked();
    void OnDescriptionButtonClicked();

    bool IsStart() const { return _isStarted; }  // it runs; otherwise it is being arranged
    bool isAllInitializeComplete = false;        // until then only the help answers

private:
    void OnStart() override;
    void OnFrame() override;
    Routine InitialSetupRoutine();
    void UpdateGridView();
    void SetStarted(bool isStarted);
    void UpDataButtonState() const;
    void UpdateTimeLeftToday() const;
    void UpdateOfflienTimeLeft();

    Ref<class OfflineBattleProgressSaver> _offlineBattleProgressSaver;
    Ref<class OfflineUIOptionPanel> _offlineUIOptionPanel;
    Ref<class OfflineGameTutorialManager> _tutorial;
    Ref<class OfflineRewardView> _offlineRewardView;
    Ref<class OfflineGoldShowRoot> _offlineGoldShowRoot;
    Ref<class Popup> _offlineDescriptionView;
    Ref<SceneObject> GameplayVirtualCamera, ShopVirtualCamera;
    std::vector<Ref<SceneObject>> _shownWhileArranging, _shownWhileRunning;
    Ref<SceneObject> _claimBtn, _claimSmallBtn, _setboard;
    Ref<Label> _offlineTimeLeftText, _nextPayText, _dayText;
    Ref<class Bar> _timeBar;
    Ref<class Countdown> _todayTimeLeft;
    Ref<class Signal> _startSFX;

    bool _isStarted = false;
    long long _shownSecond = -1;
    int _notedCycles = -1;
};
