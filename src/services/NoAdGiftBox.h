#pragma once
#include "services/AdInterstitialConfig.h"
#include "toolkit/Callback.h"

// An ad that comes by itself, once the pacing has agreed. The game goes on after it, however it ended.
struct NoAdGiftBox {
    static void Show(AdInterstitialPlacement placement, const Callback<>& closeAction);
};
