#pragma once

// The documents that hold the player's progress. They are those of a new player, and nothing is kept yet.

struct CloudResourcesData {
    void UpdateLocalData() {}
};
struct CloudUnitData {
    int PreviousChapterIndex = 0, CurrentChapterIndex = 0;
    void UpdateLocalData() {}
    void CheckLevel() {}
};
struct CloudUnitEquipData {
    void UpdateLocalData() {}
};
struct CloudPlayerLevelData {
    void UpdateLevel() {}
};
struct CloudCommanderData {
    void UpdateLocalData() {}
};
struct CloudTutorialData {
    void UpdateLocalData() {}
};
struct CloudStatsData {
    void CheckLoginDay() {}
};
struct CloudDailyOfferShopData {
    void UpdateLocalData() {}
};
