#pragma once
#include "api/messages/Storage.h"
#include "scene/Routine.h"

class NakamaServer;
namespace NakamaHttp {
class NakamaHttpClient;
}

// What this device remembers of one document beside its file. It lies in the preferences, and is saved with the file.
class SyncRecord {
public:
    explicit SyncRecord(std::string_view dataKey);

    double GetLastSavedUnixTime() const;  // by the device's clock; now, when nobody knows
    void UpdateLastSavedUnixTime(double unixTime) const;
    std::string GetLastSeenVersion() const;
    void UpdateLastSeenVersion(std::string_view version) const;

    bool IsPending() const;  // the server hasn't acknowledged what the file holds
    void SetPending(bool isPending) const;
    // Made from defaults, from a damaged file or for another account: it gives way to any copy that the server has.
    bool IsProvisional() const;
    void SetProvisional(bool isProvisional) const;

    // A write whose answer is lost may still have arrived. Such a copy is our own, and no other device's.
    void NoteSent(std::string_view json) const;
    bool WasSent(std::string_view json) const;
    void ForgetSent() const;

private:
    std::string _suffix;  // of its keys
};

// The documents' files, and their objects on the server. The files lie in a folder that belongs to the player whom this
// install signs in as, so another player's are never mixed with them.
class NakamaStorage : public Tracked {
public:
    static constexpr const char* CollectionName = "PlayerData";
    enum class Written { Acknowledged, VersionMismatch, Failed };

    static void WriteToLocal(std::string_view dataKey, std::string_view data);
    static std::string ReadFromLocal(std::string_view dataKey);  // empty when there is none; a damaged one is set aside
    static void SetAside(std::string_view dataKey);
    static void CleanLocalData();
    // Those that the client's user has. Throws when the request fails.
    static Task<NakamaHttp::StorageObjects> ReadObjects(NakamaHttp::NakamaHttpClient& client,
                                                        const std::vector<std::string_view>& dataKeys);

    explicit NakamaStorage(NakamaServer* nakama);
    bool IsOnline() const;
    bool CanWriteToCloud(bool force) const { return IsOnline() && (force || HasCooledDown(_lastCloudWriteTimestamps)); }
    bool CanReadFromCloud(bool force) const { return IsOnline() && (force || HasCooledDown(_lastCloudReadTimestamps)); }
    bool TakeChangeOfUser() const;  // whether the versions seen so far were another account's

    Task<Written> WriteToCloud(std::string dataKey, std::string data);  // with the last version seen, which it renews
    Task<std::optional<NakamaHttp::StorageObjects>> ReadFromCloud(std::vector<std::string_view> dataKeys);

    template <class... Parts> static void LogInfo(const Parts&... parts) { LogLine(Text(parts...)); }

private:
    static void LogLine(std::string_view line);
    static bool HasCooledDown(int64_t since);

    Ref<NakamaServer> _nakama;  // none: the game has no server
    int64_t _lastCloudWriteTimestamps = 0, _lastCloudReadTimestamps = 0;
};
