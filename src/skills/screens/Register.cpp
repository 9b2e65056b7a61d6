void RegisterSkillScreens() {}
