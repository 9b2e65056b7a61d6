#include "battle/shop/UIOptionItem.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/LuckSystem.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UiItemLockPanel.h"
#include "lobby/ui/ToastNotification.h"
#include "rewards/ResourceManager.h"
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
    slot.Fields<&UIOptionItem::UIOptionPanel, &UIOptionItem::_priceHolder, &UIOptionItem::gemHolder,
                &UIOptionItem::rvHolder, &UIOptionItem::priceIcon, &UIOptionItem::_priceText, &UIOptionItem::luckIcon,
                &UIOptionItem::luckFloaterObject, &UIOptionItem::lockButton, &UIOptionItem::onLockedHolder>();
}

void UIOptionItem::OnStart() { lockButton->OnClickEvent.Add<&UIOptionItem::OnClickLock>(this); }

void UIOptionItem::SetupItem(class PlacableItem& newPlacableItem, const InGameUnitPurchaseInfo& info,
                             float delaySeconds) {
    RemoveItem();
    Hold(newPlacableItem, delaySeconds);
    _inGameUnitPurchaseInfo = info;
    CheckIfPurchasable();
}

void UIOptionItem::RemoveItem() {
    Discard();
    _inGameUnitPurchaseInfo.reset();
    _isLocked = _isLockedRvAvailable = false;
    ShowState();
}

void UIOptionItem::OnTaken(class PlacableItem& item) {
    const InGameUnitPurchaseInfo info = *_inGameUnitPurchaseInfo;
    RemoveItem();
    InGameShopLogic::Instance()->OnPlaceItem(item);
    Pay(item, info);
    UIOptionPanel->OnItemPlace(item);
}

// Ads have been watched by now.
void UIOptionItem::Pay(class PlacableItem& item, const InGameUnitPurchaseInfo& info) {
    if (info.IsForCoins()) return CoinManager::Instance()->ReduceCoin(static_cast<float>(info.Cost), false);
    if (!info.IsForGems()) return;
    if (const auto* unit = item.Get<UnitBase>()) GameEventManager::OnUnitPlaceWithGem(*unit->UnitData());
    ResourceManager::Instance()->SubtractResource(info.ResourceType, info.Cost,
                                                  Transaction::PlacementType::place_using_gem);
}

bool UIOptionItem::CanPay() const {
    if (_inGameUnitPurchaseInfo->IsForCoins()) return CoinManager::Instance()->HasCoins(CurrentPrice());
    return ResourceManager::GetRemainingAmount(_inGameUnitPurchaseInfo->ResourceType) >= CurrentPrice();
}

void UIOptionItem::InItLuckDiscount(bool hasLuck) {
    if (hasLuck && !IsPlaceThroughRvPossible() && !IsTooDear()) Reduce(CurrentPrice() / 2);
}

void UIOptionItem::Reduce(int price) {
    _inGameUnitPurchaseInfo->Cost = price;
    _inGameUnitPurchaseInfo->IsLucky = true;
    LuckSystem::ShowFloater(*luckFloaterObject);
    CheckIfPurchasable();
}

// A piece that is too dear can be lifted, but goes back, and an ad may keep it until the coins are there. Then it may
// become a gift.
void UIOptionItem::CheckIfPurchasable() {
    if (!_currentItem) return;
    const bool couldBeLocked = _isLockedRvAvailable, wasKept = _isLocked;
    _currentItem->CanBePlaced = !IsTooDear();
    _isLocked = _isLocked && IsTooDear();
    _isLockedRvAvailable = IsTooDear() && InGameShopUnitDealManager::IsLockUnitAvailableWithAd();
    if (_isLockedRvAvailable && !couldBeLocked)
        StudioHelper::OnRewardedVideoButtonShownEvent(GameEventManager::_lock_with_rv);
    ShowState();
    if ((couldBeLocked || wasKept) && !IsTooDear()) LuckSystem::TryToGive(*this);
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
    GameManager::Instance()->GameplayBattleProgressSaver->ReadyForSavingProgress();
}

void UIOptionItem::Lock() {
    _isLocked = true;
    ShowState();
}

void UIOptionItem::ShowState() const {
    const bool isForAd = IsPlaceThroughRvPossible();
    luckIcon->SetActive(_inGameUnitPurchaseInfo && _inGameUnitPurchaseInfo->IsLucky);
    _priceHolder->SetActive(_inGameUnitPurchaseInfo && !isForAd);
    gemHolder->SetActive(IsPlaceThroughGemPossible());
    UIOptionPanel->UpdateOwnGems();
    rvHolder->SetActive(isForAd);
    lockButton->Object().SetActive(_isLockedRvAvailable && !_isLocked);
    onLockedHolder->SetActive(_isLocked);
    if (!_inGameUnitPurchaseInfo || isForAd) return;

    priceIcon->sprite = ResourceManager::GetItemIcon(_inGameUnitPurchaseInfo->ResourceType);
    _priceText->text = VNTExtension::ToStringShort(CurrentPrice());
    _priceText->style.colour = CurrentPrice() == 0 ? Colour::Hex(0x9BEB4E)
                               : IsTooDear()       ? UIOptionPanel::TooDear
                                                   : White;
}
