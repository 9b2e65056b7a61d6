#include "shop/screens/menu/ShopMenu.h"
#include "battle/campaign/LevelProgressManager.h"
#include "lobby/ui/TabEventManager.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardManager.h"
#include "services/AdInterstitialConfig.h"
#include "services/GameEventManager.h"
#include "shop/DailyOfferManager.h"
#include "shop/GemShop.h"
#include "shop/PackageSystemManager.h"
#include "shop/screens/menu/ShopButton.h"
#include "shop/ui/Refusal.h"
#include "skills/collection/CommanderSet.h"
#include "toolkit/screen/CommonStuffs.h"
#include "toolkit/screen/ScrollRectFocus.h"
#include "toolkit/screen/Tabs.h"
#include "ui/Widgets.h"

constexpr int ShopTabIndex = 0, PackageTabIndex = 1;

void ShopMenu::Describe(Description& menu) {
    menu.Required<&ShopMenu::_holder>();
    menu.Fields<&ShopMenu::_isLobby, &ShopMenu::_scrollRect, &ShopMenu::_popup, &ShopMenu::_upgradeAlertTracker,
                &ShopMenu::OnShowEvent>();
    menu.Operations<&ShopMenu::FocusOnChestSlots>();
}

void ShopMenu::OnStart() {
    ShopManager& till = ShopManager::Instance();
    till.OnProcessingOverplayEvent.Add<&ShopMenu::OnProcessingActive>(this);
    till.OnShortageEvent.Add<&ShopMenu::OnShortage>(this);
    ResourceManager::OnResourceChangeEvent.Add<&ShopMenu::OnResourceChange>(this);
    RewardManager::OnChestBoxRewardShowEvent.Add<&ShopMenu::OnResourceChange>(this);  // a free one may be spent
    for (ShopButton* button : _holder->GetAllInChildren<ShopButton>(false))
        button->onClick.Add<&ShopMenu::OnShopButtonClick>(this);

    if (_isLobby) {
        TabEventManager::OnTabSelected.Add<&ShopMenu::OnTabSelectEvent>(this);
        UpdateShopButtons();
    } else {
        GemShop::OnWantedEvent.Add<&ShopMenu::Show>(this, true);
        _popup->OnHiddenEvent.Add<&ShopMenu::OnHidden>(this);
    }
}

// The overlay outlives the scene, and nobody else would lift it when the ad is over.
void ShopMenu::OnDestroy() {
    if (_showsOverlay) OnProcessingActive(false);
}

std::vector<Ref<ShopSectionUI>> ShopMenu::Sections() const { return _holder->GetAllInChildren<ShopSectionUI>(false); }

ShopSectionUI* ShopMenu::GetShopSection(ShopSectionType type) const {
    for (ShopSectionUI* section : Sections())
        if (section->type == type) return section;
    return nullptr;
}

bool ShopMenu::IsSectionActive(ShopSectionType type) {
    switch (type) {
    case ShopSectionType::DailyOffer: return DailyOfferManager::Instance().IsActive();
    case ShopSectionType::CommanderCard:
        return LevelProgressManager::Instance()->CurrentChapterIndex >=
               CommanderSystem::CommanderConfig::Instance().commanderTabUnlockChapter;
    case ShopSectionType::NoAds:
        return AdsInterstitialConfig::Instance().canShowAds && AdInterstitialConfig::AdGiftInShopShow();
    default: return true;
    }
}

void ShopMenu::Show(bool isActive) {
    if (!isActive) return _popup->Hide();
    _popup->Show();
    UpdateShopButtons();
    OnShowEvent.Raise();
}

void ShopMenu::OnHidden() { GemShop::OnPopUpPanelHideEvent.Raise(); }

void ShopMenu::UpdateShopButtons() {
    for (ShopSectionUI* section : Sections()) {
        section->Setup(IsSectionActive(section->type));
        for (ShopButton* button : section->Buttons()) {
            button->Setup();
            if (_isTabOpen) button->OnVisible();
        }
    }
    CheckAlert();
}

void ShopMenu::OnShopButtonClick(const ShopOrder& order) { ShopManager::Instance().OnShopButtonClick(order); }

void ShopMenu::OnShortage(ResourceType currency) { RefuseForShortage(currency); }

void ShopMenu::OnProcessingActive(bool isActive) {
    _showsOverlay = isActive;
    if (CommonStuffs* common = CommonStuffs::Instance()) common->ShowProcessingOverlay(isActive);
}

// Plain prices follow the balances by themselves; a chest chooses between two.
void ShopMenu::OnResourceChange() {
    if (const ShopSectionUI* chests = GetShopSection(ShopSectionType::ChestBox))
        for (ShopButton* button : chests->Buttons()) button->CheckUpgradeAvailable();
    CheckAlert();
}

void ShopMenu::OnTabSelectEvent(TabType tab) {
    _isTabOpen = tab == TabType::Shop;
    if (_isTabOpen) UpdateShopButtons();
    else CheckAlert();
}

bool ShopMenu::HasAlert() const {
    for (const ShopSectionType type : {ShopSectionType::ChestBox, ShopSectionType::DailyOffer}) {
        const ShopSectionUI* section = GetShopSection(type);
        if (section && section->Object().IsActive() && section->HasAlert()) return true;
    }
    return false;
}

void ShopMenu::CheckAlert() {
    if (_upgradeAlertTracker) _upgradeAlertTracker->SetActive(!_isTabOpen && HasAlert());
}

void ShopMenu::FocusOnChestSlots() { FocusOn(ShopSectionType::ChestBox); }

void ShopMenu::FocusOn(ShopSectionType type) {
    const ShopSectionUI* section = GetShopSection(type);
    if (!_scrollRect || !section) return;
    RebuildLayout(*_holder);
    const float room = _scrollRect->content->Size().y - _scrollRect->viewport->Size().y;
    const float above = _scrollRect->content->WorldCorners()[1].y - section->Get<Rectangle>()->WorldCorners()[1].y;
    const Vector position{0, room > 0 ? std::max(1 - above / room, 0.f) : 1};
    ScrollRectFocus::GlideTo(*_scrollRect, position, 0.4f).Then(this, [this, type] { PunchSlots(type); });
}

void ShopMenu::PunchSlots(ShopSectionType type) {
    float delay = 0;
    for (ShopButton* button : GetShopSection(type)->Buttons()) {
        Tweens::CompleteAll(button->Object());
        Tween::PunchScale(button->Object(), {0.04f, 0.04f, 0.04f}, 0.3f).After(delay).InRealTime();
        delay += 0.1f;
    }
}

void ShopPanel::Describe(Description& panel) {
    panel.Required<&ShopPanel::_buttomRoot, &ShopPanel::_shopMenu, &ShopPanel::_shopAlertTracker,
                   &ShopPanel::_packageAlertTracker>();
    panel.Operations<&ShopPanel::ShowGoods, &ShopPanel::ShowGold, &ShopPanel::ShowGems>();
}

void ShopPanel::OnWake() { _buttomRoot->OnSelectEvent.Add<&ShopPanel::UpdateAlerts>(this); }

void ShopPanel::OnEnable() {
    _buttomRoot->Object().SetActive(PackageSystemManager::Instance().IsSystemUnlocked());
    UpdateAlerts();
}

void ShopPanel::ShowGoods() { _buttomRoot->Select(ShopTabIndex); }

void ShopPanel::ShowSection(ShopSectionType type) {
    ShowGoods();
    _shopMenu->FocusOn(type);
}

void ShopPanel::UpdateAlerts() {
    const int selected = _buttomRoot->Selected();
    _shopAlertTracker->SetActive(selected != ShopTabIndex && _shopMenu->HasAlert());
    _packageAlertTracker->SetActive(selected != PackageTabIndex &&
                                    !PackageSystemManager::Instance().GetActivePackages().empty());
}

void IngameGemShopEventManager::Describe(Description& manager) {
    manager.Operations<&IngameGemShopEventManager::OnShowIngameGemShop>();
}

void IngameGemShopEventManager::OnShowIngameGemShop() { GameEventManager::InGameGemShopTrigger(); }
