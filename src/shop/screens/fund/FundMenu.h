#pragma once
#include "save/documents/TrackClaims.h"
#include "scene/SceneObject.h"

class Button;
class Signal;
struct FundInfo;

// One reward of the fund.
class FundRewardCard : public Component {
public:
    static void Describe(Description& card);
    void Setup(const FundInfo& row);
    bool IsAvailable() const;
    void FundUnlock();  // its padlock shakes itself open

    FundType type = FundType::Basic;
    int chapter = 0;
    Ref<Button> button;

private:
    void OnWake() override;
    void OnButtonClick();
    void ShowState();

    Ref<class RewardCard> _card;
    Ref<class UILock> _lockIcon;
    Ref<SceneObject> _alert;
    Ref<Signal> _collectAudio;
};

// The row of one chapter.
class FundItem : public Component {
public:
    static void Describe(Description& item);
    void Setup(const FundInfo& fundInfo);

    std::vector<Ref<FundRewardCard>> rewardCards;

private:
    Ref<class TrackStep> _step;
};

// The fund's button at the side of the lobby.
class FundLobbyButton : public Component {
public:
    static void Describe(Description& lobbyButton);
    void ShowAlert(bool isActive) { _alertTracker->SetActive(isActive); }

    Ref<Button> button;

private:
    Ref<SceneObject> _alertTracker;
};

// The button that unlocks one track of the fund.
struct FundPurchaseButton {
    static void Describe(Description& purchaseButton);
    FundType fundType = FundType::Advance;
    Ref<Button> button;
    Ref<SceneObject> unlockedMark;  // takes its place afterwards
};

// The fund: a row for each chapter, with a reward on each of its three tracks.
class FundMenu : public Component {
public:
    static void Describe(Description& menu);
    void Show();
    void Hide();
    FundItem& Item(size_t index) const;

    Ref<Button> closeButton;
    Ref<class ScrollView> scrollRect;

private:
    void OnStart() override;
    void Setup();
    void AlertCheck();
    void FocusOnItem();
    void UnlockFundItems(FundType type);
    void ShowFundButtons();

    Ref<class Popup> _popup;
    Ref<FundLobbyButton> _lobbyShowButton;
    Ref<class Rows> _items;
    std::vector<FundPurchaseButton> _fundButtons;
    Ref<Signal> _unlockFundAudio;
};
