#pragma once
#include "services/AdInterstitialConfig.h"
#include "toolkit/Callback.h"

// An ad that comes by itself, or a gift in its place. There is neither yet.
struct NoAdGiftBox {
    static void Show(AdInterstitialPlacement, const Callback<>& onClose) { onClose(); }
};
