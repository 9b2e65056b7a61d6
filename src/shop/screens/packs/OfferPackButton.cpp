#include "shop/screens/packs/OfferPackButton.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "shop/OfferPackManager.h"
#include "shop/ui/DiscountUI.h"
#include "shop/ui/RewardRows.h"
#include "ui/Widgets.h"

void OfferPackButton::Describe(Description& card) {
    card.Required<&OfferPackButton::_nameText, &OfferPackButton::_discountUI, &OfferPackButton::_rewardCards,
                  &OfferPackButton::_buyButton>();
    card.Fields<&OfferPackButton::offerPackData>();
}

void OfferPackButton::OnWake() { _buyButton->OnClickEvent.Add<&OfferPackButton::OnBuyClick>(this); }

void OfferPackButton::Setup() {
    _nameText->text = offerPackData->GetName();
    _discountUI->Percentage(offerPackData->price, offerPackData->originalPrice);
    ShowRewardCards(*_rewardCards, offerPackData->rewardData->rewardInfos);  // cards of chance aren't drawn yet
}

void OfferPackButton::OnBuyClick() { OfferPackManager::Instance()->PurchaseComplete(*offerPackData); }

void OfferPackShopSectionUI::Describe(Description& section) {
    ShopSectionUI::Describe(section);
    section.Required<&OfferPackShopSectionUI::_scrollSnap, &OfferPackShopSectionUI::_toggles>();
}

void OfferPackShopSectionUI::OnWake() {
    OfferPackManager::Instance()->OnPurchaseCompleteEvent.Add<&OfferPackShopSectionUI::OnPurchaseCompleteEvent>(this);
    _scrollSnap->OnPageEvent.Add<&OfferPackShopSectionUI::UpdateToggles>(this);
}

void OfferPackShopSectionUI::Setup(bool isActive) {
    for (int page = static_cast<int>(_offerPackButtons.size()) - 1; page >= 0; --page) {
        const auto card = _offerPackButtons.begin() + page;
        if ((*card)->offerPackData->AvailableCheck()) continue;
        _offerPackButtons.erase(card);
        _scrollSnap->RemovePage(page);
    }
    if (_offerPackButtons.empty())
        for (OfferPackData* pack : OfferPackManager::Instance()->ShopPacks()) AddButton(*pack);
    ShopSectionUI::Setup(isActive && !_offerPackButtons.empty());
    UpdateToggles();
}

void OfferPackShopSectionUI::AddButton(OfferPackData& pack) {
    const Ref<OfferPackButton> card = pack.buttonPrefab->Make(_scrollSnap->content->Object()).Get<OfferPackButton>();
    card->offerPackData = pack;
    card->Setup();
    _offerPackButtons.push_back(card);
}

void OfferPackShopSectionUI::UpdateToggles() {
    _toggles->Resize(_offerPackButtons.size());
    for (int page = 0; page < std::ssize(_offerPackButtons); ++page) {
        Toggle& dot = _toggles->At<Toggle>(static_cast<size_t>(page));
        dot.Set(page == _scrollSnap->Page(), false);
        dot.OnChangeEvent.RemoveAll();
        dot.OnChangeEvent.Add<&OfferPackShopSectionUI::OnToggle>(this, page);
    }
}

void OfferPackShopSectionUI::OnToggle(int page) {
    _scrollSnap->GoToPage(page);
    UpdateToggles();
}

void OfferPackRewardPanel::Describe(Description& panel) {
    panel.Required<&OfferPackRewardPanel::_popup, &OfferPackRewardPanel::_rewardCardsNew>();
    panel.Operations<&OfferPackRewardPanel::Hide>();
}

void OfferPackRewardPanel::OnStart() {
    OfferPackManager::Instance()->OnPackRewardShowEvent.Add<&OfferPackRewardPanel::OnPackRewardShowEvent>(this);
}

bool OfferPackRewardPanel::IsShowing() const { return _popup->Object().IsActive(); }

void OfferPackRewardPanel::OnPackRewardShowEvent(const std::vector<IRewardInfo>& entries) {
    _popup->Show();
    ShowRewardCards(*_rewardCardsNew, entries);
    TurnUpRewardCards(*_rewardCardsNew, 0.1f, true);
    OnShowEvent.Raise(true);
}

void OfferPackRewardPanel::Hide() {
    ItemSpawnerManager::Instance()->ShowOfferPackRewardFlyAnimation(
        _rewardCardsNew->Object().GetAllInChildren<RewardCard>());
    _popup->Hide();
    OnShowEvent.Raise(false);
}
