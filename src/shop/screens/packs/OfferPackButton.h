#pragma once
#include "shop/OfferPackData.h"
#include "shop/screens/menu/ShopSectionUI.h"
#include "toolkit/Singletons.h"

class Button;
class Label;
class Rows;

// The card of an offer pack: its name, what it holds, and the button that takes it.
class OfferPackButton : public Component {
public:
    static void Describe(Description& card);
    virtual void Setup();

    Ref<OfferPackData> offerPackData;

protected:
    void OnWake() override;

    Ref<Rows> _rewardCards;

private:
    void OnBuyClick();

    Ref<Label> _nameText;
    Ref<class DiscountUI> _discountUI;
    Ref<Button> _buyButton;
};

// The shop's section of packs: one page for each, and a dot for each page. It is gone when they all are.
class OfferPackShopSectionUI : public ShopSectionUI {
public:
    static void Describe(Description& section);
    void Setup(bool isActive) override;

private:
    void OnWake() override;
    void OnPurchaseCompleteEvent() { Setup(true); }
    void AddButton(OfferPackData& pack);
    void UpdateToggles();
    void OnToggle(int page);

    Ref<class SnapList> _scrollSnap;
    Ref<Rows> _toggles;
    std::vector<Ref<OfferPackButton>> _offerPackButtons;  // by page
};

// Presents what a pack has given; when it closes, all of it flies home.
class OfferPackRewardPanel : public SingletonNonpersistent<OfferPackRewardPanel> {
public:
    static void Describe(Description& panel);
    void Hide();
    bool IsShowing() const;

    Event<bool> OnShowEvent;

private:
    void OnStart() override;
    void OnPackRewardShowEvent(const std::vector<IRewardInfo>& entries);

    Ref<class Popup> _popup;
    Ref<Rows> _rewardCardsNew;
};
