#pragma once
#include "base/Description.h"

// The id by which this install signs in to the game's server. Whoever knows it can play as this player, so it lies
// among the credentials, and no log line shows it.
class NakamaLoginState {
public:
    static constexpr std::string_view Key = "nakama.login_state", LocalDataFolderPrefix = "NakamaLocal_";

    static void Describe(Description& state);
    // Made at the first start. When it is lost, the progress on this device still has it in its folder's name.
    static std::string DeviceID();
    static void CreateNew();  // the install is another player's from now on

private:
    static void Store(const std::string& deviceId);
    std::string _deviceID;
};
