#pragma once
#include "base/Mention.h"
#include "lobby/ui/TabEventManager.h"
#include "scene/SceneObject.h"

// One of the lobby's pages. All are awake when the lobby opens; from its start on only the selected one is active.
class TabPanel : public Component {
public:
    static void Describe(Description& panel);
    void Show();
    void Hide();

    TabType tabType = TabType::None;
};

// A page with its button in the bar.
struct Tab {
    static void Describe(Description& tab);
    TabType tabType = TabType::None;
    Ref<TabPanel> tabPanel;  // none: there is nothing behind it yet, and it stays locked
    Ref<class TabButton> tabButton;
    int tabUnlockChapter = 0;  // 0: open from the start
    TextName tabName;
    Ref<class Sprite> tabIcon;
};

// The bar at the foot of the lobby, which shows one page at a time.
class TabController : public Component {
public:
    static void Describe(Description& controller);
    static inline Ref<TabController> instance;
    static bool IsHome() { return instance && instance->CurrentTabType == TabType::Battle; }

    void SwitchTab(const Tab& tab);
    void SwitchTo(TabType type);  // the first tab of that type
    void OpenShop() { SwitchTo(TabType::Shop); }

    void ChangeTabState(bool state);  // the bar itself comes or goes
    void HideTabBar() { ChangeTabState(false); }
    void ShowTabBar() { ChangeTabState(true); }
    void ToggleTab(bool state, float duration);  // or fades

    std::vector<Tab> Tabs;  // from left to right
    TabType CurrentTabType = TabType::None;

private:
    void OnWake() override { instance = this; }
    void OnStart() override;

    Ref<class CanvasGroup> _tabButtonCanvasGroup;
    TabType startTabType = TabType::Battle;
    Ref<TabButton> activeTabButton;
    Ref<TabPanel> activeTabPanel;
};
