#pragma once
#include "scene/SceneObject.h"
#include "toolkit/Callback.h"

// The daily gift on offer: as it is, or twice as much for an ad.
class DailyGiftOffer : public Component {
public:
    static void Describe(Description& offer);
    void OnClaimButtonClick();
    void OnClaim2XButtonClick();

protected:
    void ShowAmount();
    Ref<class Button> claimButton, claim2XButton;

private:
    void GiveReward(int amount);

    Ref<class Label> gemCountText;
    Ref<SceneObject> rewardSpawnPos;
};

// The popup that greets a player with it.
class UiDailyLoginReward : public DailyGiftOffer {
public:
    static void Describe(Description& popup);
    void Show();
    void Hide();

private:
    Ref<class Popup> _popup;
};

// Its slot in the shop, which counts down to the next one.
class UiDailyLoginRewardInShop : public DailyGiftOffer {
public:
    static void Describe(Description& slot);

private:
    void OnStart() override;
    void OnFrame() override;

    Ref<class Countdown> timerText;
    Ref<SceneObject> timerHolder;
};

// Offers the daily gift when the player comes home. One whose time comes later waits for the next visit.
class DailyLoginRewardManager : public Component {
public:
    static void Describe(Description& manager);
    void ShowDailyLoginRewardPanel(Callback<> onClaimRewardComplete);  // answers at once when there is none to take
    void OnClaimingReward();

    int rewardAmount = 5;  // gems
    bool isReadyForLoginReward = false;

private:
    void OnWake() override;

    Ref<UiDailyLoginReward> uiDailyLoginReward;
    Callback<> _onClaimRewardComplete;
};
