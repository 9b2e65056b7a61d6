// Each in its folder's Register.cpp.
void RegisterShopMenu();
void RegisterShopPackages();
void RegisterShopFund();
void RegisterShopPacks();
void RegisterShopPass();

void RegisterShopScreens() {
    RegisterShopMenu();
    RegisterShopPackages();
    RegisterShopFund();
    RegisterShopPacks();
    RegisterShopPass();
}
