#include "assets/Content.h"
#include "shop/ui/DiscountUI.h"
#include "shop/ui/HomingPopup.h"
#include "shop/ui/InternetChecker.h"
#include "shop/ui/PriceButton.h"
#include "shop/ui/ScrollVisibility.h"
#include "shop/ui/TrackStep.h"

void RegisterShopUi() {
    Content::Register<DiscountUI>();
    Content::Register<HomingPopup>();
    Content::Register<InternetChecker>();
    Content::Register<PriceButton>();
    Content::Register<ScrollVisibility>();
    Content::Register<TrackStep>();
}
