#include "assets/Content.h"
#include "shop/screens/menu/AdOffers.h"
#include "shop/screens/menu/ChestBoxShopButton.h"
#include "shop/screens/menu/DailyOfferSectionUI.h"
#include "shop/screens/menu/ShopButton.h"
#include "shop/screens/menu/ShopMenu.h"
#include "shop/screens/menu/ShopSectionUI.h"

void RegisterShopMenu() {
    Content::Register<AdGiftItemInShop>();
    Content::Register<ChestBoxShopButton>();
    Content::Register<DailyOfferSectionUI>();
    Content::Register<DailyOfferShopButton>();
    Content::Register<IngameGemShopEventManager>();
    Content::Register<NoAdsShopButton>();
    Content::Register<ResourceShopButton>();
    Content::Register<SGradeSuppliesChestBoxButton>();
    Content::Register<ShopAdsButton>();
    Content::Register<ShopButton>();
    Content::Register<ShopMenu>();
    Content::Register<ShopPanel>();
    Content::Register<ShopRewardUI>();
    Content::Register<ShopSectionUI>();
    Content::Register<SpecialCoinButton>();
}
