#pragma once
#include "roster/UnitUpgrade.h"

class Button;
class Label;
class Popup;
class Signal;

// A unit's sheet in the lobby, where it is upgraded and taken into the deck.
class UiUnitStatInfoPanel : public SingletonNonpersistent<UiUnitStatInfoPanel> {
public:
    static void Describe(Description& panel);
    void ShowPanel(UnitData& unit);
    void ShowFromBattleTab(UnitData& unit, class UIBattleTab& tab);  // whose wall makes way meanwhile
    void HidePanel();

    Ref<Button> equipButton;

private:
    void OnWake() override;
    void OnHideFromBattleTab();
    void UpdateButtonInfos();
    void UpdateCardInfo(const UnitUpgrade& upgrade);
    void UpdateAddLevelExpInfo(const UnitUpgrade& upgrade);

    void OnUpgradeButtonClick() { OnUpgrade(UnitUpgrade::BuyOne(*_unitData)); }
    void OnMaxUpgradeClick() { OnUpgrade(UnitUpgrade::BuyAll(*_unitData)); }
    void OnUpgrade(const UnitUpgrade::Bought& bought);
    void OnClickEquipButton();
    void OnGiveUpRun();
    void Equip();

    Ref<Popup> _popup, _unfinishedRunPrompt;
    Ref<class UnitSheet> _sheet;
    Ref<class Bar> _cardBar;
    Ref<Label> _cardText, _lockText, _playerExpText;
    Colour _shortColour;  // of too few cards
    Ref<SceneObject> _getCardsButton;
    Ref<SceneObject> _lockHolder, _buttons, _equippedMarker, _maxLevelHolder;
    Ref<SceneObject> _playerExpLine, _playerExpIcon, _playerExpMaxMarker;
    Ref<Button> _upgradeButton, _maxUpgradeButton;
    Ref<class PriceButton> _price;
    Ref<Signal> _upgradeSFX;

    Ref<UnitData> _unitData;
    Ref<UIBattleTab> _battleTab;  // while it is open from there
};
