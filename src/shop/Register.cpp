#include "shop/Register.h"
#include "assets/Content.h"
#include "shop/FundManager.h"
#include "shop/OfferPackData.h"
#include "shop/OfferPackManager.h"
#include "shop/ShopData.h"

// Each in its folder's Register.cpp.
void RegisterShopUi();
void RegisterShopScreens();

void RegisterShop() {
    RegisterShopUi();
    RegisterShopScreens();

    Content::Register<DailyOfferShopData>();
    Content::Register<FundData>();
    Content::Register<OfferPackData>();
    Content::Register<OfferPackDataContainer>();
    Content::Register<OfferPackManager>();
    Content::Register<ShopConfigData>();
    Content::Register<ShopData>();
    Content::Register<ShopProductData>();
    Content::Register<VIPUserPackData>();
}
