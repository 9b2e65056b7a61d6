#include "shop/screens/menu/ShopSectionUI.h"
#include "shop/screens/menu/ShopButton.h"

void ShopSectionUI::Describe(Description& section) { section.Fields<&ShopSectionUI::type>(); }

std::vector<Ref<ShopButton>> ShopSectionUI::Buttons() const { return Object().GetAllInChildren<ShopButton>(false); }

bool ShopSectionUI::HasAlert() const { return std::ranges::any_of(Buttons(), &ShopButton::IsAlertActive); }
