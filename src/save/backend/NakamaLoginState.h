#pragma once
#include "base/Description.h"

// The id by which this install signs in to the game's server. Whoever knows it can play as this player, so it lies
// among the credentials, and no log line shows it.
class NakamaLoginState {
public:
    static void Describe(Description& state);
    static std::string DeviceID();  // made at the first start

private:
    std::string _deviceID;
};
