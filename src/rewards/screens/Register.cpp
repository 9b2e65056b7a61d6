void RegisterRewardScreens() {}
