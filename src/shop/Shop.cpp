#include "shop/Shop.h"
#include "assets/Content.h"
#include "shop/OfferPackManager.h"

void RegisterShop() { Content::Register<OfferPackManager>(); }
