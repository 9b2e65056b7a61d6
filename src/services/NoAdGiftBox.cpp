#include "services/NoAdGiftBox.h"
#include "services/AdsSelfManager.h"

void NoAdGiftBox::Show(AdInterstitialPlacement placement, const Callback<>& closeAction) {
    const auto close = [closeAction](bool) { closeAction(); };
    AdsSelfManager& ads = AdsSelfManager::Instance();
    ads.ShowAds(AdType::INTERSTITIAL, {&ads, close}, ToNode(placement).text);
}
