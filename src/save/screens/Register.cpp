void RegisterAccountScreens() {}
