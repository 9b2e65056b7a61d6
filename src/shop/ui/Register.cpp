#include "shop/ui/PriceButton.h"

void RegisterShopUi() { Content::Register<PriceButton>(); }
