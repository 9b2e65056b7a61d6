#pragma once
#include "services/AdInterstitialConfig.h"
#include <functional>

// An ad that comes by itself, or a gift in its place. There is neither yet.
struct NoAdGiftBox {
    static void Show(AdInterstitialPlacement, const std::function<void()>& onClose) { onClose(); }
};
