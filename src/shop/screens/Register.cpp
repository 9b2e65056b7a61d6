void RegisterShopScreens() {}
