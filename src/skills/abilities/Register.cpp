void RegisterAbilities() {}
