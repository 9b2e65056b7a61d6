#pragma once

// Where a run that was left unfinished is kept on the device, for those who only ask for it or drop it.
struct SavedRun {
    static constexpr const char* BoardKey = "PlayerGridArrangementDataKey";
    static constexpr const char* SessionKey = "PlayerInGameSessionDataKey";
    static constexpr const char* OffersKey = "InGameShopOptionSaverKey";
    static constexpr const char* RerollsKey = "ReRollAmountSaveKey";

    static bool Exists();
    static void Delete();
};
