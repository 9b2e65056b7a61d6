#pragma once
#include "base/Date.h"
#include "save/backend/ServerBaseData.h"

// When the player last took the daily gift.
class CloudDailyLoginRewardData : public ServerBaseData {
public:
    static void Describe(Description& gift);
    static bool IsValidTime(Date time) { return time.Year() > 2000; }
    void SaveData();  // notes that the gift was taken just now

    Date LastDailyRewardTime;

private:
    void InitFromDefaults() override;
};
