/*
 * Keeps toggles, pages and locks in line with one selected index. Taps and calls from code change
 * the state first and then let Show write all of it out again, so no tab is updated by itself.
 */
#include "toolkit/screen/Tabs.h"
#include "ui/Widgets.h"

void Tabs::Describe(Description& tabs) {
    tabs.Required<&Tabs::_tabs>();
    tabs.Fields<&Tabs::_selected, &Tabs::OnSelectEvent>();
}

void Tabs::Tab::Describe(Description& tab) { tab.Fields<&Tab::toggle, &Tab::page, &Tab::lock, &Tab::isLocked>(); }

void Tabs::OnWake() {
    for (int index = 0; Tab & tab : _tabs) tab.toggle->OnChangeEvent.Add<&Tabs::OnTap>(this, index++);
    Show();
}

void Tabs::OnTap(int index) {
    // Without this, a tap on the selected tab could leave its toggle off, as Select is skipped for
    // it.
    Show();  // the toggle has changed by itself
    if (index != _selected) Select(index);
}

void Tabs::Select(int index) {
    _selected = index;
    Show();
    OnSelectEvent.Raise(index);
}

void Tabs::SetLocked(int index, bool isLocked) {
    _tabs.at(static_cast<size_t>(index)).isLocked = isLocked;
    Show();
}

void Tabs::Show() {
    const SceneObject* shown = _tabs.at(static_cast<size_t>(_selected)).page;  // tabs may share a page
    for (int index = 0; const Tab& tab : _tabs) {
        tab.toggle->Set(index++ == _selected, false);
        tab.toggle->SetInteractable(!tab.isLocked);
        // Compares pages, not indexes: if tabs 0 and 1 share a page and 0 is selected, tab 1 would
        // otherwise switch it off again.
        if (tab.page) tab.page->SetActive(tab.page == shown);
        if (tab.lock) tab.lock->SetActive(tab.isLocked);
    }
}
