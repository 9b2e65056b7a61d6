#pragma once
#include "save/documents/CloudBattlePassData.h"
#include "toolkit/Singletons.h"

class Button;
class Label;

// The player's level in the pass, and how far the next one is.
class BattlePassProgress : public Component {
public:
    static void Describe(Description& progress);
    void Show();

private:
    Ref<Label> _levelText, _progressText, _issueText;
    Ref<class Bar> _progressBar;
};

// The season at a glance: the player's progress, the time that is left, and a row for each level.
class BattlePassPanel : public SingletonNonpersistent<BattlePassPanel> {
public:
    static void Describe(Description& panel);
    void Show();
    void Hide();

private:
    void OnWake() override;
    void OnFrame() override;
    void UpdateView();
    void UpdatePaidStatus(PassTrack track, Button& button, SceneObject& unlockedMark);
    void OpenTrackBox(PassTrack track);
    void DoScorllRectAnimation();
    void OnSeasonOver();

    Ref<class Popup> _popup;
    Ref<BattlePassProgress> _progress;
    Ref<class Countdown> _timeLeftText;
    Ref<Button> AdvanceBtn, PremiumBtn;               // while their tracks are locked
    Ref<SceneObject> AdvanceBuyShow, PremiumBuyShow;  // afterwards
    Ref<class Rows> _battlePassItems;
    Ref<class BattlePassLastRewardBox> _lastRewardBox;
    Ref<class ScrollView> _scrollRect;
};

// The lobby's button for the pass. It also begins the first season when the pass opens.
class BattlPassEntrance : public Component {
public:
    static void Describe(Description& entrance);

private:
    void OnWake() override;
    void OnStart() override { RefreshState(true); }
    void RefreshState(bool refreshDataWhenUnlocked);
    void OpenPanel();

    Ref<Button> _selfBtn;
    Ref<class Image> _iconImage;
    std::vector<Ref<class Sprite>> _iconSprites;  // by the best track that is unlocked
    Ref<BattlePassProgress> _progress;
    Ref<SceneObject> _rewardAvailableIcon;
    bool _wasUnlocked = false;
};
