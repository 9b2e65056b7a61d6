#include "assets/Content.h"
#include "shop/screens/packs/OfferPackButton.h"
#include "shop/screens/packs/StarterOfferPackPanel.h"
#include "shop/screens/packs/VIPUserOfferPackMenu.h"

void RegisterShopPacks() {
    Content::Register<OfferPackButton>();
    Content::Register<OfferPackRewardPanel>();
    Content::Register<OfferPackShopSectionUI>();
    Content::Register<StarterOfferPackPanel>();
    Content::Register<UIStarterPackInfoItem>();
    Content::Register<VIPUserLobbyButton>();
    Content::Register<VIPUserOfferPackButton>();
    Content::Register<VIPUserOfferPackMenu>();
}
