#include "save/backend/session/NakamaLoginState.h"
#include "platform/Device.h"
#include "save/backend/NakamaLog.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

// It becomes part of a path.
static bool IsDeviceId(std::string_view id) {
    const auto fits = [](char letter, char place) {
        return place == '-' ? letter == '-' : (letter >= '0' && letter <= '9') || (letter >= 'a' && letter <= 'f');
    };
    return std::ranges::equal(id, std::string_view("xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx"), fits);
}

static std::string IdOfLatestProgress() {
    constexpr std::string_view prefix = NakamaLoginState::LocalDataFolderPrefix;
    std::string latest;
    double latestTime = 0;
    for (const std::string& file : DataFolder::List("")) {
        if (!file.starts_with(prefix) || !file.ends_with(".data")) continue;
        const std::string id = file.substr(prefix.size(), file.find('/') - prefix.size());
        const double time = DataFolder::WrittenAt(file);
        if (!IsDeviceId(id) || (!latest.empty() && time < latestTime)) continue;
        latest = id;
        latestTime = time;
    }
    return latest;
}

void NakamaLoginState::Describe(Description& state) { state.FieldNamed<&NakamaLoginState::_deviceID>("_deviceID"); }

std::string NakamaLoginState::DeviceID() {
    // Every file name and key asks for it: the same text is read only once.
    static std::string lastStored, lastId;
    if (const std::string stored = Credentials::Get(Key); stored != lastStored) {
        NakamaLoginState state;
        if (!stored.empty()) ReadJson(state, stored, Key);
        lastStored = stored;
        lastId = IsDeviceId(state._deviceID) ? state._deviceID : "";
        if (!lastId.empty()) NakamaLog::LogInfo("Loaded device id: ");
    }
    if (!lastId.empty()) return lastId;

    if (const std::string found = IdOfLatestProgress(); !found.empty()) {
        NakamaLog::LogWarning("The device id was lost; the one of the progress on this device takes its place.");
        Store(found);
        return found;
    }
    const std::string made = Device::NewId();
    NakamaLog::LogInfo("Created new device id: ");
    Store(made);
    return made;
}

void NakamaLoginState::CreateNew() { Store(Device::NewId()); }

void NakamaLoginState::Store(const std::string& deviceId) {
    Credentials::Set(Key, Text(R"({"_deviceID":")", deviceId, R"(","DeviceID":")", deviceId, R"("})"));
}
