#include "save/backend/NakamaStorage.h"
#include "save/backend/NakamaLoginState.h"
#include "scene/Time.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"
#include <openssl/evp.h>

static std::string GetFilePath(std::string_view dataKey) {
    return Text("NakamaLocal_", NakamaLoginState::DeviceID(), "/", dataKey, ".data");
}

static std::string ToBase64(std::string_view text) {
    std::string encoded((text.size() + 2) / 3 * 4 + 1, '\0');  // it ends with a zero
    encoded.resize(static_cast<size_t>(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(encoded.data()),
                                                       reinterpret_cast<const unsigned char*>(text.data()),
                                                       static_cast<int>(text.size()))));
    return encoded;
}

static std::string FromBase64(std::string_view encoded) {  // empty when it is none
    std::string text(encoded.size(), '\0');
    const int length =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                        reinterpret_cast<const unsigned char*>(encoded.data()), static_cast<int>(encoded.size()));
    const int padding = encoded.ends_with("==") ? 2 : encoded.ends_with('=');
    text.resize(static_cast<size_t>(std::max(0, length - padding)));
    return text;
}

bool NakamaStorage::WriteToLocal(std::string_view dataKey, std::string_view data) {
    DataFolder::Save(GetFilePath(dataKey), ToBase64(data));
    // Tells which is newer, this copy or a server's.
    const std::string timeKey = Text("SavedDataTimestamp_", dataKey, "_", NakamaLoginState::DeviceID());
    Preferences::SetText(timeKey, Text(static_cast<long long>(Time::Utc())));
    return true;
}

std::string NakamaStorage::ReadFromLocal(std::string_view dataKey) {
    std::string encoded;
    if (!DataFolder::Read(GetFilePath(dataKey), encoded) || encoded.empty()) return {};
    std::string data = FromBase64(encoded);
    if (data.empty()) SetAside(dataKey);
    return data;
}

void NakamaStorage::SetAside(std::string_view dataKey) { DataFolder::SetAside(GetFilePath(dataKey)); }
