#include "assets/Content.h"
#include "shop/screens/pass/BattlePassBoxes.h"
#include "shop/screens/pass/BattlePassItem.h"
#include "shop/screens/pass/BattlePassPanel.h"

void RegisterShopPass() {
    Content::Register<BattlPassEntrance>();
    Content::Register<BattlePassBuyBox>();
    Content::Register<BattlePassBuyLevelBox>();
    Content::Register<BattlePassItem>();
    Content::Register<BattlePassLastRewardBox>();
    Content::Register<BattlePassPanel>();
    Content::Register<BattlePassProgress>();
    Content::Register<BattlePassRewardInfoBox>();
}
