#pragma once
#include "base/Event.h"

// The lobby's shop, which can also be opened during a battle to buy gems. There is none yet: it closes at once.
struct ShopMenu {
    static inline Event<> OnPopUpPanelHideEvent;
    static void Show([[maybe_unused]] bool isPopUp) { OnPopUpPanelHideEvent.Raise(); }
};
