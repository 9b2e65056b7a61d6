#include "battle/shop/UIOptionItem.h"
#include "assets/Template.h"
#include "battle/CoinManager.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/LuckSystem.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UiItemLockPanel.h"
#include "lobby/ui/ToastNotification.h"
#include "rewards/ResourceManager.h"
#include "roster/ArtifactManager.h"
#include "services/AdsSelfManager.h"
#include "services/GameEventManager.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/data/UnitData.h"

void UIOptionItem::Describe(Description& slot) {
    OfferSlot::Describe(slot);
    slot.Fields<&UIOptionItem::UIOptionPanel, &UIOptionItem::_priceHolder, &UIOptionItem::rvHolder,
                &UIOptionItem::priceIcon, &UIOptionItem::_priceText, &UIOptionItem::luckIcon,
                &UIOptionItem::luckFloaterObject, &UIOptionItem::lockButton, &UIOptionItem::onLockedHolder>();
}

void UIOptionItem::OnStart() { lockButton->OnClickEvent.Add<&UIOptionItem::OnClickLock>(this); }

void UIOptionItem::SetupItem(class PlacableItem& newPlacableItem, const InGameUnitPurchaseInfo& info,
                             float delaySeconds) {
    RemoveItem();
    Hold(newPlacableItem, delaySeconds);
    _inGameUnitPurchaseInfo = _initialInGameUnitPurchaseInfo = info;
    SetupPrice();
    CheckIfPurchasable();
}

void UIOptionItem::RemoveItem() {
    Discard();
    _inGameUnitPurchaseInfo.reset();
    _isLocked = _isLockedRvAvailable = false;
    luckIcon->SetActive(false);
    ShowState();
}

void UIOptionItem::OnTaken(class PlacableItem& item) {
    const InGameUnitPurchaseInfo info = *_inGameUnitPurchaseInfo;
    RemoveItem();
    InGameShopLogic::Instance()->OnPlaceItem(item);
    Pay(item, info, _currentPrice);
    UIOptionPanel->OnItemPlace(item);
}

// Ads have been watched by now.
void UIOptionItem::Pay(const class PlacableItem& item, const InGameUnitPurchaseInfo& info, int price) {
    if (info.IsForCoins()) return CoinManager::Instance()->ReduceCoin(static_cast<float>(price), false);
    if (!info.IsForGems()) return;
    if (const auto* unit = item.Get<UnitBase>()) GameEventManager::OnUnitPlaceWithGem(*unit->UnitData());
    ResourceManager::Instance()->SubtractResource(info.ResourceType, price,
                                                  Transaction::PlacementType::place_using_gem);
}

bool UIOptionItem::HasEnoughGemForPurchase() const {
    return IsPlaceThroughGemPossible() &&
           ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple) >= _currentPrice;
}

void UIOptionItem::SetupPrice() {
    _basePrice = _currentPrice = _inGameUnitPurchaseInfo->Cost;
    const int freeChance = ArtifactManager::Instance().GetArtifactValue(Artifacts::FreeOffer);
    if (!_inGameUnitPurchaseInfo->IsForCoins() || _currentPrice < 1 || freeChance <= 0 ||
        Random::Value() * 100 > static_cast<float>(freeChance))
        return;
    _basePrice = _currentPrice = 0;
    luckIcon->SetActive(true);
    LuckSystem::ShowFloater(*luckFloaterObject);
}

void UIOptionItem::InItLuckDiscount(bool hasLuck) {
    if (!_inGameUnitPurchaseInfo || _inGameUnitPurchaseInfo->IsAdAvailable) return;
    luckIcon->SetActive(hasLuck);
    _currentPrice = hasLuck ? _basePrice / 2 : _basePrice;
    if (hasLuck) LuckSystem::ShowFloater(*luckFloaterObject);
    ShowState();
}

// A piece that is too expensive can be lifted, but goes back, and an ad may keep it for the next wave.
void UIOptionItem::CheckIfPurchasable() {
    if (_inGameUnitPurchaseInfo->IsForCoins()) {
        const bool isAffordable = CoinManager::Instance()->HasCoins(_currentPrice);
        const bool couldBeLocked = _isLockedRvAvailable;
        _currentItem->CanBePlaced = isAffordable;
        _inGameUnitPurchaseInfo->IsAdAvailable = !isAffordable;
        _isLockedRvAvailable = !isAffordable && InGameShopUnitDealManager::IsLockUnitAvailableWithAd();
        if (_isLockedRvAvailable && !couldBeLocked)
            StudioHelper::OnRewardedVideoButtonShownEvent(GameEventManager::_lock_with_rv);
    }
    ShowState();
}

void UIOptionItem::OnCoinAmountChange() {
    if (!_currentItem) return;
    if (_isLocked) TryToUnlock();
    else CheckIfPurchasable();
}

void UIOptionItem::TryToUnlock() {
    if (!CoinManager::Instance()->HasCoins(_inGameUnitPurchaseInfo->Cost)) return;
    _isLocked = false;
    SetupPrice();
    CheckIfPurchasable();
}

// What it means is explained until the player has done it once.
void UIOptionItem::OnClickLock() {
    if (UiItemLockPanel::IsLockPanelPopUpAvailable()) UIOptionPanel->uiItemLockPanel->Show(*this);
    else OnLockButtonClick();
}

void UIOptionItem::OnLockButtonClick(const Callback<bool>& callback) {
    lockButton->SetInteractable(false);
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED,
                                       {this,
                                        [this, callback](bool isSuccess) {
                                            lockButton->SetInteractable(true);
                                            callback(isSuccess);
                                            if (isSuccess && _currentItem) OnLockItem();
                                        }},
                                       GameEventManager::_lock_with_rv);
}

void UIOptionItem::OnLockItem() {
    Lock();
    if (auto* toasts = ToastNotificationManager::Instance())
        toasts->ShowToast(Translated("toast.locked.for.next.wave"), 2);
    UIOptionPanel->SaveOptions();
}

void UIOptionItem::Lock() {
    _isLocked = true;
    _currentItem->CanBePlaced = false;
    ShowState();
}

void UIOptionItem::ShowState() const {
    const bool isForAd = IsPlaceThroughRvPossible();
    _priceHolder->SetActive(_inGameUnitPurchaseInfo && !isForAd);
    rvHolder->SetActive(isForAd);
    lockButton->Object().SetActive(_isLockedRvAvailable && !_isLocked);
    onLockedHolder->SetActive(_isLocked);
    if (!_inGameUnitPurchaseInfo || isForAd) return;

    const bool isTooMuch = _inGameUnitPurchaseInfo->IsForCoins() && !CoinManager::Instance()->HasCoins(_currentPrice);
    priceIcon->sprite = ResourceManager::GetItemIcon(_inGameUnitPurchaseInfo->ResourceType);
    _priceText->text = VNTExtension::ToStringShort(_currentPrice);
    _priceText->style.colour = _currentPrice == 0 ? Colour::Hex(0x9BEB4E) : isTooMuch ? UIOptionPanel::TooDear : White;
}
