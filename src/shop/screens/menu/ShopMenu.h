#pragma once
#include "scene/WiredEvent.h"
#include "shop/screens/menu/ShopSectionUI.h"

struct ShopOrder;
enum class ResourceType;
enum class TabType;

// A list of the shop's sections. It takes the orders of their buttons to the till and keeps them up to date. The lobby
// has one in its shop tab; a battle has one with gems, which pops up when the player is short of them.
class ShopMenu : public Component {
public:
    static void Describe(Description& menu);

    void Show(bool isActive);  // the battle's
    void UpdateShopButtons();
    bool HasAlert() const;  // a chest can be opened, or a free offer waits
    ShopSectionUI* GetShopSection(ShopSectionType type) const;
    void FocusOnChestSlots();
    void FocusOn(ShopSectionType type);  // leads the eye there

    WiredEvent<> OnShowEvent;

private:
    void OnStart() override;
    void OnDestroy() override;
    std::vector<Ref<ShopSectionUI>> Sections() const;
    static bool IsSectionActive(ShopSectionType type);
    void OnShopButtonClick(const ShopOrder& order);
    void OnResourceChange();
    void OnTabSelectEvent(TabType tab);
    void OnProcessingActive(bool isActive);
    void OnShortage(ResourceType currency);
    void OnHidden();
    void CheckAlert();
    void PunchSlots(ShopSectionType type);

    bool _isLobby = false;
    Ref<SceneObject> _holder;  // of the sections
    Ref<class ScrollView> _scrollRect;
    Ref<class Popup> _popup;                // the battle's
    Ref<SceneObject> _upgradeAlertTracker;  // the dot of the lobby's tab
    bool _isTabOpen = false, _showsOverlay = false;
};

// The lobby's shop tab: the shop, and beside it the packages once there can be any.
class ShopPanel : public Component {
public:
    static void Describe(Description& panel);
    void ShowGoods();
    void ShowGold() { ShowSection(ShopSectionType::Gold); }
    void ShowGems() { ShowSection(ShopSectionType::Gems); }

private:
    void OnWake() override;
    void OnEnable() override;
    void ShowSection(ShopSectionType type);
    void UpdateAlerts();

    Ref<class Tabs> _buttomRoot;
    Ref<ShopMenu> _shopMenu;
    Ref<SceneObject> _shopAlertTracker, _packageAlertTracker;
};

// Tells analytics when a battle opens its gem shop.
class IngameGemShopEventManager : public Component {
public:
    static void Describe(Description& manager);
    void OnShowIngameGemShop();
};
