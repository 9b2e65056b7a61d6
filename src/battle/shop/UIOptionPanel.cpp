#include "battle/shop/UIOptionPanel.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/board/DPSManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/UiResumeUnfinishedGame.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "battle/shop/InGameShopConfig.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/LuckSystem.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "battle/shop/UiItemLockPanel.h"
#include "lobby/ui/ToastNotification.h"
#include "roster/PlayerUnitUsageManager.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/data/UnitData.h"

constexpr float SecondsBetweenPieces = 0.08f;

void UIOptionPanel::Describe(Description& panel) {
    panel
        .Operations<&UIOptionPanel::OnFight, &UIOptionPanel::OnPointerDownFightButton, &UIOptionPanel::OnClickReroll>();
    panel.Fields<&UIOptionPanel::uiBallPurchaseOption, &UIOptionPanel::uiItemLockPanel, &UIOptionPanel::_canvasGroup,
                 &UIOptionPanel::_holder, &UIOptionPanel::_optionItems, &UIOptionPanel::fourthOption,
                 &UIOptionPanel::_fightButton, &UIOptionPanel::_rerollButton, &UIOptionPanel::_fightButtonShine,
                 &UIOptionPanel::_rerollShine, &UIOptionPanel::_rerollCostText, &UIOptionPanel::_rerollLuckIcon,
                 &UIOptionPanel::_rerollLuckFloater, &UIOptionPanel::_ownGems>();
}

static GameplayBattleProgressSaver& ProgressSaver() { return *GameManager::Instance()->GameplayBattleProgressSaver; }
static InGameShopUnitDealManager& UnitDeals() { return InGameShopLogic::Instance()->inGameShopUnitDealManager; }

void UIOptionPanel::OnStart() {
    GameManager::OnGameEndEvent.Add<&UIOptionPanel::Hide>(this);
    UiResumeUnfinishedGame::ResumeChoiceMade.Add<&UIOptionPanel::OnResumeChoiceMade>(this);
    DPSManager::Instance()->OnDPSChangeEvent.Add<&UIOptionPanel::OnDPSChange>(this);
    SetFightButtonState(false, false);
    Hide();
}

void UIOptionPanel::OnResumeChoiceMade(bool isResume) {
    _loadPreviousSavedOptions = isResume;
    if (isResume) _totalRerollCount = ProgressSaver().inGameShopOptionSaver.GetReRollCount();
}

void UIOptionPanel::Show() {
    _rerollCountCurrentWave = 0;
    UpdateRerollButtonState();
    _rerollButton->Rest();  // or it would blink on its way in
    VNTExtension::ToggleCanvasGroup(*_canvasGroup, true, 0.3f);
    _holder->SetPlace({0, -_holder->Size().y});
    _opening =
        Tween::To<&Rectangle::Place, &Rectangle::SetPlace>(*_holder, Vector{}, 0.3f).Then(this, [this] { OnOpened(); });
    CoinManager::Instance()->OnCoinAmountChangeEvent.Add<&UIOptionPanel::OnCoinAmountChange>(this);
}

void UIOptionPanel::OnOpened() {
    if (std::exchange(_loadPreviousSavedOptions, false)) GenerateRandomPlaceableItemsFromSaveData();
    else GenerateRandomPlacableItems();
    _isOpen = true;
    ProgressSaver().ReadyForSavingProgress();
    uiBallPurchaseOption->UpdateBallPurchaseButtonState();
    UpdateRerollButtonState();
    _rerollButton->Rest();  // a moment ago the commander stood there
    OnShopShowEvent.Raise();
}

void UIOptionPanel::Hide() {
    _opening.Kill();
    VNTExtension::ToggleCanvasGroup(*_canvasGroup, false, 0.1f);
    CoinManager::Instance()->OnCoinAmountChangeEvent.Remove<&UIOptionPanel::OnCoinAmountChange>(this);
    ClearSpawnedPlacableItems();
    _isOpen = false;
}

void UIOptionPanel::ClearSpawnedPlacableItems() {
    for (UIOptionItem& slot : Living(_optionItems))
        if (!slot.IsLocked()) slot.RemoveItem();
}

void UIOptionPanel::OnFight() {
    Hide();
    GameManager::Instance()->OnShopHide();
}

void UIOptionPanel::OnPointerDownFightButton() {
    auto* toasts = ToastNotificationManager::Instance();
    if (!toasts || DPSManager::Instance()->TotalDPS > 0) return;
    toasts->ShowToast(Translated("toast.zero.dps.prompt"), 3);
}

void UIOptionPanel::GenerateRandomPlacableItems() {
    ClearSpawnedPlacableItems();
    const auto pieces = InGameShopLogic::Instance()->GetOptionsList();
    for (size_t i = 0; i < pieces.size(); ++i) {
        UIOptionItem& slot = *_optionItems[i];
        if (slot.IsLocked()) {
            Destroy(pieces[i]->Object());
            slot.CheckIfPurchasable();
        } else {
            slot.SetupItem(*pieces[i], UnitDeals().GetPlaceableItemPrice(*pieces[i]),
                           static_cast<float>(i) * SecondsBetweenPieces);
            LuckSystem::TryActivateLuck(slot);
        }
    }
    if (_totalRerollCount > 0) GenerateFourthOption();
}

static PlacableItem* GetPlaceableItem(const InGameShopOptionSaveItemInfo& saved) {
    InGameShopLogic& shop = *InGameShopLogic::Instance();
    if (const UnitData* unit = shop.GetUnit(saved.id))
        return &shop.SpawnPlaceableItem(unit->UnitPrefab.As<PlacableItem>(), saved.tailDirections, saved.level);
    const auto* bouncer = shop.GetBouncer(saved.id);
    return bouncer ? &shop.SpawnPlaceableItem(*bouncer) : nullptr;
}

void UIOptionPanel::GenerateRandomPlaceableItemsFromSaveData() {
    using Offer = InGameShopOptionSaveItemInfo;
    const std::vector<Offer> saved = ProgressSaver().inGameShopOptionSaver.inGameShopOptionSaveItemInfos;
    const auto slots = AllSlots();
    for (size_t i = 0; i < std::min(saved.size(), slots.size()); ++i) {
        PlacableItem* piece = GetPlaceableItem(saved[i]);
        if (slots[i] == fourthOption) fourthOption->Object().SetActive(piece);
        if (!piece) continue;
        slots[i]->SetupItem(*piece, saved[i].PurchaseInfo(), static_cast<float>(i) * SecondsBetweenPieces);
        if (saved[i].isLocked) slots[i]->Lock();
    }
    const bool isDue = std::ranges::any_of(saved, &Offer::isDue);
    if (isDue || std::ranges::all_of(saved, [](const Offer& offer) { return offer.id == 0; }))
        GenerateRandomPlacableItems();
}

void UIOptionPanel::GenerateFourthOption() {
    if (!InGameShopConfig::Instance().isForthOptionAvailable) return;
    fourthOption->RemoveItem();
    PlacableItem* piece = UnitDeals().SpawnFourthUnit();
    fourthOption->Object().SetActive(piece);
    if (!piece) return;
    fourthOption->SetupItem(*piece, UnitDeals().GetPlaceableItemPrice(*piece));
    LuckSystem::TryActivateLuck(*fourthOption);
}

std::vector<Ref<UIOptionItem>> UIOptionPanel::AllSlots() const {
    auto slots = _optionItems;
    if (fourthOption) slots.push_back(fourthOption);
    return slots;
}

void UIOptionPanel::UpdateOwnGems() const {
    const auto slots = AllSlots();
    const auto costsGems = [](const UIOptionItem* slot) { return slot->IsPlaceThroughGemPossible(); };
    _ownGems->SetActive(uiBallPurchaseOption->CostsGems() || std::ranges::any_of(slots, costsGems));
}

int UIOptionPanel::SpawnedItemCount() const {
    const auto isFilled = [](const UIOptionItem* slot) { return slot->PlacableItem(); };
    return static_cast<int>(std::ranges::count_if(AllSlots(), isFilled));
}

void UIOptionPanel::OnItemPlace(PlacableItem& item) {
    const UnitBase* unit = item.Get<UnitBase>();
    if (auto* usage = PlayerUnitUsageManager::Instance(); usage && unit) usage->OnPlaceUnit(*unit->UnitData());
    ProgressSaver().ReadyForSavingProgress();
    if (SpawnedItemCount() == 0 && ShouldAutoRerollIfEmpty) return OnReroll();
    UpdateRerollButtonState();
}

int UIOptionPanel::GetCurrentAmountForReRoll() const {
    const auto& config = InGameShopConfig::Instance();
    int cost = config.RerollCost;
    if (config.IncreaseRerollCost)
        cost = std::min(
            cost + static_cast<int>(std::ceil(config.RerollCostIncrease * static_cast<float>(_totalRerollCount))),
            config.MaxRerollCost);
    return _isLuckAvailableOnReRoll ? cost / 2 : cost;
}

bool UIOptionPanel::HasEnoughCoinForReRoll() const {
    return CoinManager::Instance()->HasCoins(GetCurrentAmountForReRoll());
}

void UIOptionPanel::OnClickReroll() {
    if (_opening.IsRunning() || !HasEnoughCoinForReRoll()) return;  // it opens with new offers anyway
    CoinManager::Instance()->ReduceCoin(static_cast<float>(GetCurrentAmountForReRoll()), false);
    OnReroll();
}

void UIOptionPanel::OnReroll() {
    ++_rerollCountCurrentWave;
    ++_totalRerollCount;
    _rerollButton->Rest();  // also when the last piece was bought: nobody has seen the new ones yet
    GenerateRandomPlacableItems();
    _isLuckAvailableOnReRoll = LuckSystem::IsLucky();
    if (_isLuckAvailableOnReRoll) LuckSystem::ShowFloater(*_rerollLuckFloater);
    UpdateRerollButtonState();
    ProgressSaver().ReadyForSavingProgress();
}

// Once something has been bought its name begins to bounce; it beckons when nothing is left.
void UIOptionPanel::UpdateRerollButtonState() {
    const bool isAffordable = HasEnoughCoinForReRoll();
    const bool isUsable =
        isAffordable && GameplayTutorialManager::IsAllTutorialComplete() && !GameplayTutorialManager::IsLeading();
    _rerollButton->SetInteractable(isUsable);
    _rerollLuckIcon->SetActive(_isLuckAvailableOnReRoll);
    _rerollCostText->text = Text(GetCurrentAmountForReRoll());
    _rerollCostText->style.colour = isAffordable ? White : TooDear;

    const std::string name = Translated("IngameShop.refresh");
    _rerollButton->label->text = name;
    delayedRerollTextBounceTween.Kill();
    if (isUsable && SpawnedItemCount() < InGameShopLogic::OptionCount)
        delayedRerollTextBounceTween =
            After(0.5f, [this, name] { _rerollButton->label->text = Text("<bounce>", name, "</>"); });

    const bool isLastWayOut = _isOpen && isAffordable && SpawnedItemCount() == 0;
    SceneObject& button = _rerollButton->Object();
    _rerollPulse.Kill();
    button.scale = {1, 1, 1};
    isLastWayOut ? _rerollShine->Play() : _rerollShine->Stop();
    if (isLastWayOut) _rerollPulse = Tween::Scale(button, 1.03f, 0.5f).Along(InOutQuad).BackAndForth().Endless();
}

void UIOptionPanel::SetFightButtonState(bool state, bool bounceAnim) {
    state ? _fightButtonShine->Play() : _fightButtonShine->Stop();
    _fightButton->SetInteractable(state);
    const std::string text = Translated("IngameShop.fight");
    _fightButton->label->text = state && bounceAnim ? Text("<bounce>", text, "</>") : text;
}

void UIOptionPanel::UpdateFightButton() {
    SetFightButtonState(HasEnoughDps() && !GameplayTutorialManager::IsLeading(),
                        CoinManager::Instance()->CurrentCoinAmount() <= _minCoinToFightButtonBounce);
}

void UIOptionPanel::OnDPSChange(float dps) {
    currentDPS = dps;
    uiBallPurchaseOption->UpdateBallPurchaseButtonState();
    UpdateFightButton();
}

SceneObject& UIOptionPanel::FightButton() const { return _fightButton->Object(); }

void UIOptionPanel::UpdateButtons() {
    UpdateRerollButtonState();
    uiBallPurchaseOption->UpdateBallPurchaseButtonState();
    UpdateFightButton();
}

void UIOptionPanel::OnCoinAmountChange() {
    UpdateButtons();
    if (_opening.IsRunning()) return;  // offers come when it is open
    const auto slots = AllSlots();
    for (UIOptionItem& slot : Living(slots)) slot.CheckIfPurchasable();
}
