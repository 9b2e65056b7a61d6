#pragma once
#include "rewards/RewardEvents.h"
#include "rewards/screens/chests/ChestScreen.h"

class Label;

// Sells one more draw from the chest with the guaranteed card, and shows how near that is.
class ChestPityButton : public Component {
public:
    static void Describe(Description& button);
    void UpdateInfo();
    void OnClick();

    Event<> OnBuyEvent;  // he can pay: the draw follows in a moment

private:
    Ref<class PriceButton> _price;
    Ref<Label> pityText;
    Ref<class Rows> progressObject;
};

// Opens the chest with the guaranteed card: new units come first.
class ChestBoxRewardDialog : public ChestScreen {
public:
    static void Describe(Description& dialog);
    void Show(const ChestPityCardsEvent& draw);

private:
    void OnWake() override;
    void OnShowCards() override { chestPityButton->UpdateInfo(); }

    Template<ChestBox> chestBoxItem;
    Ref<ChestPityButton> chestPityButton;
};
