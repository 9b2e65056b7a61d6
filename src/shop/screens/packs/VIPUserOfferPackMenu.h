#pragma once
#include "shop/screens/packs/OfferPackButton.h"
#include "toolkit/Callback.h"

// The card of a VIP pack: to be taken at first, then active with its daily bundle, and gone when its days are over.
class VIPUserOfferPackButton : public OfferPackButton {
public:
    static void Describe(Description& card);
    void Setup() override;
    const VIPUserPackData& PackData() const;
    bool IsVisible() const;

    Event<> OnChangeEvent;  // its bundle was collected, or is ready again

private:
    void OnWake() override;
    void CollectReward();
    void OnTimeOver() { OnChangeEvent.Raise(); }

    Ref<Rows> _collectableRewardCards;
    Ref<SceneObject> _activeInfo, _inactiveInfo;
    Ref<Button> _collectButton;
    Ref<Label> _dayCountText;
    Ref<class Countdown> _timerText;
    Ref<SceneObject> _timerHolder;
};

// The button of the VIP packs at the side of the lobby.
class VIPUserLobbyButton : public Component {
public:
    static void Describe(Description& lobbyButton);
    void ShowAlert(bool isActive) { _alertTracker->SetActive(isActive); }

    Ref<Button> button;

private:
    Ref<SceneObject> _alertTracker;
};

// The VIP packs. While none is active and one is to be had, it comes up by itself once each time the game is started.
class VIPUserOfferPackMenu : public Component {
public:
    static void Describe(Description& menu);
    void Show();
    void Hide();
    void ShowAsLobbyAd(const Callback<>& onComplete);  // answers when it has closed; at once when it doesn't come

private:
    void OnStart() override;
    bool ShouldShowAsLobbyAd() const;
    std::vector<Ref<VIPUserOfferPackButton>> Buttons() const;         // of the group that applies
    std::vector<Ref<VIPUserOfferPackButton>> VisibleButtons() const;  // none while the feature is closed
    void Refresh();
    void AlertCheck();
    void InvokeHiddenCallback();

    Ref<class HomingPopup> _popup;
    Ref<VIPUserLobbyButton> _lobbyButton;
    Ref<SceneObject> _withAdsPackButtonPrefab, _noAdsPackButtonPrefab;  // cards for players who are shown ads, or none
    Callback<> _onHiddenCallback;
};
