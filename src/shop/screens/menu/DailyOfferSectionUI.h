#pragma once
#include "save/documents/CloudDailyOfferShopData.h"
#include "shop/screens/menu/ShopButton.h"
#include "shop/screens/menu/ShopSectionUI.h"

// One slot of the day's offers.
class DailyOfferShopButton : public ShopButton {
public:
    static void Describe(Description& shopButton);
    void Show(int index, const DailyOfferShopInfo& offer);
    void Clear();  // there is no offer for it
    void CheckUpgradeAvailable() override;
    bool IsAlertActive() const override;
    ShopOrder MakeOrder() override;

private:
    Ref<Label> _amountText;
    Ref<class Skin> _skin;
    Ref<SceneObject> _collectedIcon;
    int _index = -1;  // among the saved offers
    DailyOfferShopInfo _offer;
};

// The day's offers, the time until the next ones, and the button that brings them sooner.
class DailyOfferSectionUI : public ShopSectionUI {
public:
    static void Describe(Description& section);
    void Setup(bool isActive) override;

private:
    void OnWake() override;
    void SetupButtons();
    void UpdateRefreshButton();
    void OnRefreshClick();
    void OnTimeOver();

    Ref<class Countdown> _timerText;
    Ref<Button> _refreshButton;
    Ref<Label> RefreshAttemptText;
    Ref<SceneObject> _refreshAdsIcon;
};
