#pragma once
#include "shop/screens/packs/OfferPackButton.h"
#include "toolkit/Callback.h"

// One line of the starter pack: a reward, and what it is good for.
class UIStarterPackInfoItem : public Component {
public:
    static void Describe(Description& item);
    void Setup(const IRewardInfo& reward);
    void SlideIn(float delay);

private:
    Ref<SceneObject> Holder;
    Ref<class Image> _icon;
    Ref<Label> _amountText, _resourceTypeText, _messageText;
};

// The starter pack. From a place in the campaign on it has a button in the lobby until it is taken, and it comes up by
// itself once.
class StarterOfferPackPanel : public OfferPackButton {
public:
    static void Describe(Description& panel);
    void Setup() override;
    void Show();
    void Hide();
    void ShowOnce(const Callback<>& onComplete);  // answers when it has closed; at once when it doesn't come

private:
    void OnStart() override;
    bool IsOffered() const;
    void OnPurchaseCompleteEvent();
    void OnClickMorePack();
    void OnHidden();

    Ref<class HomingPopup> _popup;
    Ref<Button> _lobbyButton, MorePackButton;
    Ref<Rows> _infoItemList;
    Ref<SceneObject> _headerImageHolder;
    Callback<> _onComplete;
};
