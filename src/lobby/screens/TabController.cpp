#include "lobby/screens/TabController.h"
#include "lobby/screens/TabButton.h"
#include "render/Sprite.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

void TabPanel::Describe(Description& panel) { panel.Fields<&TabPanel::tabType>(); }

void TabPanel::Show() {
    Object().SetActive(true);
    TabEventManager::TabSelected(tabType);
}

void TabPanel::Hide() {
    TabEventManager::TabUnselected(tabType);
    Object().SetActive(false);
}

void Tab::Describe(Description& tab) {
    tab.Fields<&Tab::tabType, &Tab::tabPanel, &Tab::tabButton, &Tab::tabUnlockChapter, &Tab::tabName, &Tab::tabIcon>();
}

void TabController::Describe(Description& controller) {
    controller.Required<&TabController::_tabButtonCanvasGroup>();
    controller.Fields<&TabController::Tabs, &TabController::startTabType>();
    controller.Operations<&TabController::OpenShop>();
    controller.startOrder = 50;  // the pages start before they are put away
}

void TabController::OnStart() {
    for (const Tab& tab : Tabs) {
        tab.tabButton->InIt(tab);
        tab.tabButton->button->OnClickEvent.Add<&TabController::SwitchTo>(this, tab.tabType);
        if (tab.tabPanel && tab.tabType != startTabType) tab.tabPanel->Object().SetActive(false);
    }
    SwitchTo(startTabType);
}

void TabController::SwitchTo(TabType type) {
    const auto tab = std::ranges::find(Tabs, type, &Tab::tabType);
    if (tab != Tabs.end()) SwitchTab(*tab);
}

void TabController::SwitchTab(const Tab& tab) {
    if (tab.tabType == CurrentTabType || !tab.tabPanel) return;
    CurrentTabType = tab.tabType;
    const bool isFirst = !activeTabPanel;
    if (!isFirst) {
        activeTabButton->Deselect();
        activeTabPanel->Hide();
    }
    activeTabButton = tab.tabButton;
    activeTabPanel = tab.tabPanel;
    activeTabButton->Select(isFirst);
    activeTabPanel->Show();
}

void TabController::ChangeTabState(bool state) { _tabButtonCanvasGroup->Object().SetActive(state); }

void TabController::ToggleTab(bool state, float duration) {
    VNTExtension::ToggleCanvasGroup(*_tabButtonCanvasGroup, state, duration, false);
}
