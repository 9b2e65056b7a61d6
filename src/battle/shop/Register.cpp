#include "battle/shop/GameplayTutorialManager.h"
#include "battle/shop/InGameShopConfig.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UIRevive.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "battle/shop/UiItemLockPanel.h"

void RegisterRunShop() {
    Content::Register<GameplayTutorialManager>();
    Content::Register<InGameShopConfig>();
    Content::Register<InGameShopLogic>();
    Content::Register<InGameUnitPriceConfig>();
    Content::Register<UiBallPurchaseOption>();
    Content::Register<UiItemLockPanel>();
    Content::Register<UIOptionItem>();
    Content::Register<UIOptionPanel>();
    Content::Register<UIRevive>();
}
