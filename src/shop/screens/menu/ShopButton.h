#pragma once
#include "shop/ShopManager.h"

class Button;
class Image;
class Label;
class PriceButton;
class TimeCounter;

// Shows one product of the shop and turns a press into an order. With a countdown, a product that costs an ad or
// nothing has to wait for it after each time.
class ShopButton : public Component {
public:
    static void Describe(Description& shopButton);

    virtual void Setup();
    virtual void CheckUpgradeAvailable();  // shows the price that applies now
    virtual bool IsAlertActive() const { return false; }
    virtual void OnVisible() {}
    ShopButtonId ButtonId() const { return data ? data->buttonId : ShopButtonId::None; }
    virtual ShopOrder MakeOrder();  // for the price that it shows

    Event<const ShopOrder&> onClick;  // whoever shows it takes the order to the ShopManager
    Ref<ShopProductData> data;        // daily offers have none
    Ref<Button> button;

protected:
    void OnWake() override;
    void OnEnable() override;
    virtual void OnButtonClick();
    virtual void PurchaseComplete();  // after an ad, or for nothing
    virtual Transaction::PlacementType GetPlacementType() const { return Transaction::PlacementType::shop; }
    ShopOrder OrderFor(ShopResourceType priceType, float price);
    bool IsWaiting() const;  // for its countdown
    static void ShowPrice(const Button& button, ShopResourceType priceType, float price);

    Ref<Image> _icon;
    Ref<Label> _nameText;
    Ref<SceneObject> _alertTracker;
    Ref<TimeCounter> _timeCounter;
    Ref<SceneObject> _timerHolder;  // shown while it waits

private:
    double _lockedUntil = 0;  // real time: a double tap is one press
};

// Gold, gems, or cards of a commander.
class ResourceShopButton : public ShopButton {
public:
    static void Describe(Description& shopButton);
    void Setup() override;

private:
    Transaction::PlacementType GetPlacementType() const override;

    Ref<Label> _amountText;
    Transaction::PlacementType PlacementType = Transaction::PlacementType::none;  // none: by what it gives
};
