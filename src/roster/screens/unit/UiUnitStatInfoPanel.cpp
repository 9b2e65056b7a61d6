#include "roster/screens/unit/UiUnitStatInfoPanel.h"
#include "battle/campaign/SavedRun.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "core/EventDispatcher.h"
#include "lobby/screens/home/UIBattleTab.h"
#include "lobby/screens/tutorials/TutorialManager.h"
#include "rewards/ResourceManager.h"
#include "roster/PlayerLevelManager.h"
#include "roster/RosterEvents.h"
#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "roster/screens/unit/UnitSheet.h"
#include "roster/screens/unit/UnitShows.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

void UiUnitStatInfoPanel::Describe(Description& panel) {
    using Self = UiUnitStatInfoPanel;
    panel.Required<&Self::equipButton, &Self::_popup, &Self::_unfinishedRunPrompt, &Self::_sheet, &Self::_cardBar,
                   &Self::_cardText, &Self::_getCardsButton, &Self::_lockText, &Self::_playerExpText,
                   &Self::_lockHolder, &Self::_buttons, &Self::_equippedMarker, &Self::_maxLevelHolder,
                   &Self::_playerExpLine, &Self::_playerExpIcon, &Self::_playerExpMaxMarker, &Self::_upgradeButton,
                   &Self::_maxUpgradeButton, &Self::_price>();
    panel.Fields<&Self::_shortColour, &Self::_upgradeSFX>();
    panel.Operations<&Self::OnUpgradeButtonClick, &Self::OnMaxUpgradeClick, &Self::OnClickEquipButton,
                     &Self::OnGiveUpRun>();
}

void UiUnitStatInfoPanel::OnWake() {
    SingletonNonpersistent::OnWake();
    _maxUpgradeButton->hasPrice = true;  // though it shows none
    _popup->OnHiddenEvent.Add<&UiUnitStatInfoPanel::OnHideFromBattleTab>(this);
    // An offer or a player level may come while it is open.
    ResourceManager::OnResourceChangeEvent.Add<&UiUnitStatInfoPanel::UpdateButtonInfos>(this);
    EventDispatcher::Of<PlayerLevelUpEvent>().Add<&UiUnitStatInfoPanel::UpdateButtonInfos>(this);
    UnitDataManager::Instance()->OnUnitCardAddEvent.Add<&UiUnitStatInfoPanel::UpdateButtonInfos>(this);
}

void UiUnitStatInfoPanel::ShowPanel(UnitData& unit) {
    _unitData = unit;
    _popup->Show();
    _sheet->Show(unit);
    UpdateButtonInfos();
}

void UiUnitStatInfoPanel::ShowFromBattleTab(UnitData& unit, UIBattleTab& tab) {
    _battleTab = tab;
    tab.ChangeWallState(false);
    ShowPanel(unit);
}

void UiUnitStatInfoPanel::OnHideFromBattleTab() {
    if (UIBattleTab* tab = std::exchange(_battleTab, nullptr)) tab->ChangeWallState(true);
}

void UiUnitStatInfoPanel::HidePanel() { _popup->Hide(); }

void UiUnitStatInfoPanel::UpdateButtonInfos() {
    if (!_popup->Object().IsActive()) return;
    const UnitUpgrade upgrade = UnitUpgrade::Of(*_unitData);
    _lockHolder->SetActive(!upgrade.isUnlocked);
    _lockText->text = UnitShows::LockNote(*_unitData);
    _buttons->SetActive(upgrade.isUnlocked);
    UpdateCardInfo(upgrade);
    UpdateAddLevelExpInfo(upgrade);

    const bool isEquipped = UnitDataManager::Instance()->IsUnitEquiped(_unitData->ConfigId);
    equipButton->Object().SetActive(!isEquipped);
    _equippedMarker->SetActive(isEquipped);

    _maxLevelHolder->SetActive(upgrade.isAtCap);
    _upgradeButton->Object().SetActive(!upgrade.isAtCap);
    _upgradeButton->body->isGrey = !upgrade.IsReady();  // it stays pressable, for the offers that follow a shortage
    _price->ShowPrice(upgrade.currency, upgrade.cost.gold);
    _maxUpgradeButton->Object().SetActive(!upgrade.isAtCap);
    _maxUpgradeButton->SetInteractable(upgrade.IsReady());
}

void UiUnitStatInfoPanel::UpdateCardInfo(const UnitUpgrade& upgrade) {
    _cardBar->Set(upgrade.CardShare());
    _getCardsButton->SetActive(upgrade.IsForSale() && !upgrade.HasCards());
    _cardText->colour = upgrade.isUnlocked && upgrade.HasCards() ? White : _shortColour;
    if (!upgrade.isUnlocked) _cardText->text = Translated("l.locked");
    else if (upgrade.isAtCap) _cardText->text = Translated("unit_maxLevel");
    else _cardText->text = Text(upgrade.cards, "/", upgrade.cost.cards);
}

void UiUnitStatInfoPanel::UpdateAddLevelExpInfo(const UnitUpgrade& upgrade) {
    _playerExpLine->SetActive(upgrade.isUnlocked && PlayerLevelManager::IsPlayerLevelOpen());
    _playerExpIcon->SetActive(!upgrade.isAtCap);
    _playerExpMaxMarker->SetActive(upgrade.isAtCap);
    _playerExpText->Object().SetActive(!upgrade.isAtCap);
    _playerExpText->text = Text("+ ", upgrade.playerExp);
}

void UiUnitStatInfoPanel::OnUpgrade(const UnitUpgrade::Bought& bought) {
    if (bought.levels == 0) return;
    UnitShows::Celebrate(*_unitData, bought, *_playerExpIcon);
    _sheet->Show(*_unitData);
    _sheet->Celebrate();
    Emit(_upgradeSFX);
    UpdateButtonInfos();
}

// A run that was left unfinished can't go on with another deck.
void UiUnitStatInfoPanel::OnClickEquipButton() {
    const TutorialManager* tutorials = TutorialManager::Instance();
    const bool isBeingTaught = tutorials && tutorials->CurrentTutorialStep == TutorialStepType::DeckBuild;
    if (SavedRun::Exists() && !isBeingTaught) _unfinishedRunPrompt->Show();
    else Equip();
}

void UiUnitStatInfoPanel::OnGiveUpRun() {
    _unfinishedRunPrompt->Hide();
    GameplaySessionData::GiveUp();
    Equip();
}

void UiUnitStatInfoPanel::Equip() {
    UIDeckBuildingManager::Instance()->OnTryingToEquipUnit(*_unitData);
    HidePanel();
}
