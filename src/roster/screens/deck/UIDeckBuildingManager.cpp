#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "core/EventDispatcher.h"
#include "rewards/ResourceManager.h"
#include "roster/RosterEvents.h"
#include "roster/screens/deck/DeckPower.h"
#include "roster/screens/deck/UiArmoryCardInfo.h"
#include "roster/screens/deck/UiDeckSortingManager.h"
#include "roster/screens/unit/UiUnitStatInfoPanel.h"
#include "toolkit/Signal.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

static UnitDataManager& Roster() { return *UnitDataManager::Instance(); }

void UIDeckBuildingManager::Describe(Description& armory) {
    using Self = UIDeckBuildingManager;
    armory.Required<&Self::_cardPrefab, &Self::_deckSlots, &Self::_storageHolder, &Self::_swapHint, &Self::_storageView,
                    &Self::_sorting, &Self::_deckCountText, &Self::_storageCountText, &Self::cpHolder,
                    &Self::alertTrackerInBtn>();
    armory.Fields<&Self::alertTracker, &Self::_deckSelectSFX>();
    armory.Operations<&Self::OnSideSelected>();
}

void UIDeckBuildingManager::Initialize() {
    _deckSlots->Resize(UnitDataManager::DeckSize);
    for (size_t slot = 0; slot < _deckSlots->Count(); ++slot)
        _deckCards.emplace_back(_cardPrefab.Make(_deckSlots->At(slot)));
    for (UnitData& unit : Living(Roster().GetAllUnitDataList())) {
        UiArmoryCardInfo& card = _cardPrefab.Make(*_storageHolder);
        card.InIt(unit);
        _rosterCards.emplace_back(card);
    }
    for (const Ref<UnitData>& unit : Roster().GetUnlockedUnits()) Roster().AddToDeck(*unit);
    RefreshAll();
    InItCurrentPowerText(false);

    using Self = UIDeckBuildingManager;
    TabEventManager::OnTabSelected.Add<&Self::OnTabSelected>(this);
    TabEventManager::OnTabUnselected.Add<&Self::OnTabUnselected>(this);
    ResourceManager::OnResourceChangeEvent.Add<&Self::RefreshAll>(this);
    EventDispatcher::Of<PlayerLevelUpEvent>().Add<&Self::RefreshAll>(this);
    Roster().OnUnitCardAddEvent.Add<&Self::RefreshAll>(this);
    Roster().OnUpgradeEvent.Add<&Self::RefreshAll>(this);
    Roster().OnDeckChangeEvent.Add<&Self::RefreshAll>(this);
}

UIDeckBuildingManager::Cards UIDeckBuildingManager::StorageCards() const {
    Cards cards = _storageHolder->GetAllInChildren<UiArmoryCardInfo>(false);
    std::erase_if(cards, [](const Ref<UiArmoryCardInfo>& card) { return !card->Object().IsActive(); });
    return cards;
}

void UIDeckBuildingManager::OnTabSelected(TabType tab) {
    _isTabActive = tab == TabType::Tower;
    if (!_isTabActive) return CheckForUpgradeAvailableAlert();
    _storageView->SetPosition({0, 1});
    RefreshAll();
    InItCurrentPowerText(false);
    _sorting->InIt();
}

void UIDeckBuildingManager::OnTabUnselected(TabType) {
    _isTabActive = false;
    OnSwapComplete();
}

// Changing the deck

void UIDeckBuildingManager::OnTryingToEquipUnit(UnitData& unitData) {
    if (Roster().IsUnitEquiped(unitData.ConfigId)) return;
    Tween::To<&ScrollView::Position, &ScrollView::SetPosition>(*_storageView, Vector{0, 1}, 0.3f).InRealTime();
    if (!Roster().AddToDeck(unitData)) return BeginSwap(unitData);
    Welcome(*_deckCards.at(Roster().GetEquipedUnitDataList().size() - 1));
    InItCurrentPowerText(false);
}

void UIDeckBuildingManager::BeginSwap(UnitData& unitData) {
    _selectedSwapUnit = unitData;
    _swapHint->SetActive(true);
    for (UiArmoryCardInfo& card : Living(_deckCards)) card.ToggleSwapState(true);
    for (UiArmoryCardInfo& card : Living(_rosterCards)) card.Dim(card.MyUnitData != &unitData);
}

void UIDeckBuildingManager::OnClickUnitButton(UiArmoryCardInfo& card) {
    if (!IsTryingToSwapCard()) return UiUnitStatInfoPanel::Instance()->ShowPanel(*card.MyUnitData);
    if (std::ranges::count(_deckCards, &card, &Ref<UiArmoryCardInfo>::Get) > 0) Swap(card);
    OnSwapComplete();
}

void UIDeckBuildingManager::Swap(UiArmoryCardInfo& deckCard) {
    Roster().ReplaceInDeck(*deckCard.MyUnitData, *_selectedSwapUnit);
    Welcome(deckCard);
    deckCard.Drop();
    InItCurrentPowerText(true);
}

void UIDeckBuildingManager::OnSwapComplete() {
    if (!std::exchange(_selectedSwapUnit, nullptr)) return;
    _swapHint->SetActive(false);
    for (UiArmoryCardInfo& card : Living(_deckCards)) card.ToggleSwapState(false);
    for (UiArmoryCardInfo& card : Living(_rosterCards)) card.Dim(false);
    _sorting->InIt();
}

void UIDeckBuildingManager::Welcome(UiArmoryCardInfo& deckCard) {
    if (!_isTabActive) return;
    deckCard.Welcome();
    Emit(_deckSelectSFX);
}

// Showing

void UIDeckBuildingManager::OnUpgradeUnit(const UnitData& unitData) {
    InItCurrentPowerText(Roster().IsUnitEquiped(unitData.ConfigId));
}

void UIDeckBuildingManager::RefreshAll() {
    const UnitDataManager::Units deck = Roster().GetEquipedUnitDataList();
    for (size_t slot = 0; slot < _deckCards.size(); ++slot) {
        UiArmoryCardInfo& card = *_deckCards[slot];
        card.Object().SetActive(slot < deck.size());
        if (slot < deck.size()) card.InIt(*deck[slot]);
        else card.MyUnitData = nullptr;
    }
    for (UiArmoryCardInfo& card : Living(_rosterCards)) {
        card.Object().SetActive(!Roster().IsUnitEquiped(card.MyUnitData->ConfigId));
        card.Refresh();
    }
    _deckCountText->text = Text(deck.size(), "/", UnitDataManager::DeckSize);
    _storageCountText->text = Text(Roster().GetUnlockedUnits().size(), "/", _rosterCards.size());
    CheckForUpgradeAvailableAlert();
}

void UIDeckBuildingManager::CheckForUpgradeAvailableAlert() {
    const bool isAnyReady = std::ranges::any_of(_rosterCards, &UiArmoryCardInfo::IsUpgradeAvailable);
    if (alertTracker) alertTracker->SetActive(isAnyReady && !_isTabActive);
    alertTrackerInBtn->SetActive(isAnyReady);
}

void UIDeckBuildingManager::InItCurrentPowerText(bool showToast) {
    const float previous = std::exchange(_shownPower, cpHolder->InItCpCountText());
    if (showToast) ShowCpCountTextAnim.Raise(previous, _shownPower);
}
