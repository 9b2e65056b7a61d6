#include "shop/Register.h"
#include "assets/Content.h"
#include "core/DeveloperCommand.h"
#include "shop/BattlePassManager.h"
#include "shop/FundManager.h"
#include "shop/OfferPackData.h"
#include "shop/OfferPackManager.h"
#include "shop/ShopData.h"

// Each in its folder's Register.cpp.
void RegisterShopUi();
void RegisterShopScreens();

void RegisterShop() {
    DeveloperCommand::Register({{"BattlePass", "exp + 50", [] { BattlePassManager::Instance().AddExp(50, "GM"); }}});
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
