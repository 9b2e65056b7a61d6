#pragma once
#include "api/messages/Storage.h"

namespace NakamaHttp {
class NakamaHttpClient;
}

// The documents' files, and their objects on the server. The files lie in a folder that belongs to the player whom this
// install signs in as, so another player's are never mixed with them.
struct NakamaStorage {
    static constexpr const char* CollectionName = "PlayerData";

    static void WriteToLocal(std::string_view dataKey, std::string_view data);
    static std::string ReadFromLocal(std::string_view dataKey);  // empty when there is none; a damaged one is set aside
    static void SetAside(std::string_view dataKey);
    static void CleanLocalData();

    // Those that the client's user has. Logs and throws it when the request fails, or brings somebody else's.
    static Task<NakamaHttp::StorageObjects> ReadFromCloud(Ref<NakamaHttp::NakamaHttpClient> client,
                                                          std::vector<std::string_view> dataKeys);

    template <class... Parts> static void LogInfo(const Parts&... parts) { LogLine(Text(parts...)); }

private:
    static void LogLine(std::string_view line);
};
