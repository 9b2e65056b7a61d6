#include "assets/Content.h"
#include "shop/screens/fund/FundMenu.h"

void RegisterShopFund() {
    Content::Register<FundItem>();
    Content::Register<FundLobbyButton>();
    Content::Register<FundMenu>();
    Content::Register<FundRewardCard>();
}
