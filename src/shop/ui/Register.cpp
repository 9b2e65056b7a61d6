void RegisterShopUi() {}
