#include "battle/shop/UIOptionPanel.h"
#include "assets/Template.h"
#include "battle/shop/UiBallPurchaseOption.h"

void UIOptionPanel::Describe(Description& panel) { panel.Fields<&UIOptionPanel::uiBallPurchaseOption>(); }
