#pragma once
#include "base/Event.h"
#include "toolkit/Singletons.h"

// The shop between the waves.
class UIOptionPanel : public SingletonNonpersistent<UIOptionPanel> {
public:
    static void Describe(Description& panel);
    static inline Event<> OnShopShowEvent;      // it has opened, and its slots are being filled

    void Show() {}

    Ref<class UiBallPurchaseOption> uiBallPurchaseOption;
    Ref<class UIOptionItem> CurrentlySelectedOptionItem;    // whose piece the player is dragging
};
