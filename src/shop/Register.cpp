#include "shop/Register.h"
#include "assets/Content.h"
#include "shop/OfferPackManager.h"

// Each in its folder's Register.cpp.
void RegisterShopUi();
void RegisterShopScreens();

void RegisterShop() {
    RegisterShopUi();
    RegisterShopScreens();

    Content::Register<OfferPackManager>();
}
