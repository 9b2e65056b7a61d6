#pragma once
#include "roster/UnitUpgrade.h"

class Button;
class Label;
class Signal;

// The card of one kind of unit wherever the lobby lists them: its level, and its cards towards the next one, or the
// button that buys it. A locked one says how it is won.
class UiArmoryCardInfo : public Component {
public:
    static void Describe(Description& card);
    void InIt(UnitData& unitData);
    void Refresh();
    bool IsUpgradeAvailable() const { return _isUpgradeAvailable; }  // when it was last drawn
    bool isUnlock() const;

    void ToggleSwapState(bool isOn);  // it wobbles: the player is to pick one
    void Dim(bool isDimmed);
    void Welcome();  // its unit has just come into the deck
    void Drop();     // from above, into the place of another

    Ref<UnitData> MyUnitData;
    Ref<Button> panelInfoButton, upgradeButton;

private:
    void OnClickInfo();
    void OnClickUpgrade();
    void ShowUpgradeState(const UnitUpgrade& upgrade);

    bool OnlyShowBase = false;  // nothing of cards and prices
    Ref<class Skin> _frame;
    Ref<class Rectangle> Holder;
    Ref<class CanvasGroup> CanvasGroup;
    Ref<class Image> _towerIcon;
    Ref<Label> nameText, levelNoText, selfCardCountText, maxCapInfoText;
    Ref<class Bar> selfCardCountHolder;
    Ref<class PriceButton> _price;
    Ref<SceneObject> lockHolder, _levelMaxRoot, upgradeAlertTracker, uIEffect;
    Ref<class Shine> _shine;
    Ref<Signal> _upgradeSFX;

    bool _isUpgradeAvailable = false;
    Tween _wobble;
};
