#pragma once

// How a battle sends the player to buy gems. The shop's screen hears it.
struct GemShop {
    static void Open() {
        if (OnWantedEvent.Count() > 0) OnWantedEvent.Raise();
        else OnPopUpPanelHideEvent.Raise();  // nobody must wait for a shop that isn't there
    }

    static inline Event<> OnWantedEvent, OnPopUpPanelHideEvent;
};
