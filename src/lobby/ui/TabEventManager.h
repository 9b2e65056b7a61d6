#pragma once

enum class TabType { None, Battle, Tower, Locked, Shop, Artifact };

// Tells the lobby's pages when their tab is opened and left. The old tab is left before the new one is opened.
struct TabEventManager {
    static void TabSelected(TabType tab) { OnTabSelected.Raise(tab); }
    static void TabUnselected(TabType tab) { OnTabUnselected.Raise(tab); }

    static inline Event<TabType> OnTabSelected, OnTabUnselected;
};
