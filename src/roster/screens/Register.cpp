void RegisterRosterScreens() {}
