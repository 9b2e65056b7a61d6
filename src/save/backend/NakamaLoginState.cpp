#include "save/backend/NakamaLoginState.h"
#include "platform/Device.h"
#include "store/Preferences.h"

constexpr const char* LoginStateKey = "nakama.login_state";

void NakamaLoginState::Describe(Description& state) { state.FieldNamed<&NakamaLoginState::_deviceID>("_deviceID"); }

std::string NakamaLoginState::DeviceID() {
    NakamaLoginState state;
    if (const std::string stored = Credentials::Get(LoginStateKey); !stored.empty())
        ReadJson(state, stored, LoginStateKey);
    if (state._deviceID.empty()) {
        state._deviceID = Device::NewId();
        Credentials::Set(LoginStateKey, WriteJson(state));
    }
    return state._deviceID;
}
