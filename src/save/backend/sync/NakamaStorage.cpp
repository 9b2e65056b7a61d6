#include "save/backend/sync/NakamaStorage.h"
#include "base/Base64.h"
#include "platform/Device.h"
#include "save/backend/TrustedTime.h"
#include "save/backend/session/NakamaLoginState.h"
#include "save/backend/session/NakamaServer.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

// What the keys in the preferences begin with.
constexpr const char* LastSavedTimestampPrefix = "SavedDataTimestamp_";
constexpr const char* LastSeenDataVersionsPrefix = "NakamaLastSeenCloudVersions_";
constexpr const char* PendingPrefix = "NakamaCloudPending_";
constexpr const char* ProvisionalPrefix = "NakamaProvisional_";
constexpr const char* UnansweredPrefix = "NakamaUnansweredWrites_";
constexpr const char* LastSeenUserPrefix = "NakamaLastSeenUser_";

constexpr int CloudCooldownInSeconds = 15;
constexpr size_t DigestLength = 20, MostUnanswered = 16;

SyncRecord::SyncRecord(std::string_view dataKey) : _suffix(Text(dataKey, "_", NakamaLoginState::DeviceID())) {}

double SyncRecord::GetLastSavedUnixTime() const {
    const std::string stored = Preferences::GetText(LastSavedTimestampPrefix + _suffix, "0");
    int64_t seconds = 0;
    ParseNumber(stored, seconds);
    return stored == "0" ? Time::Utc() : static_cast<double>(seconds);
}

void SyncRecord::UpdateLastSavedUnixTime(double unixTime) const {
    Preferences::SetText(LastSavedTimestampPrefix + _suffix, Text(static_cast<int64_t>(unixTime)));
}

std::string SyncRecord::GetLastSeenVersion() const {
    return Preferences::GetText(LastSeenDataVersionsPrefix + _suffix);
}

void SyncRecord::UpdateLastSeenVersion(std::string_view version) const {
    Preferences::SetText(LastSeenDataVersionsPrefix + _suffix, version);
}

static void SetFlag(const std::string& key, bool isSet) {
    if (isSet) Preferences::SetInt(key, 1);
    else Preferences::Delete(key);
}

bool SyncRecord::IsPending() const { return Preferences::Has(PendingPrefix + _suffix); }
void SyncRecord::SetPending(bool isPending) const { SetFlag(PendingPrefix + _suffix, isPending); }
bool SyncRecord::IsProvisional() const { return Preferences::Has(ProvisionalPrefix + _suffix); }
void SyncRecord::SetProvisional(bool isProvisional) const { SetFlag(ProvisionalPrefix + _suffix, isProvisional); }

// The same in whatever order a server gives the members of an object back, and however it spaces them.
static uint64_t HashOf(const Node& node) {
    constexpr uint64_t Basis = 14695981039346656037u, Prime = 1099511628211u;
    uint64_t hash = Basis;
    for (const Node& item : node.items) hash = (node.kind == Node::Kind::List ? hash * Prime : hash) + HashOf(item);
    for (const std::string& text : {node.name, node.text}) {
        for (const char next : text) hash = (hash ^ static_cast<unsigned char>(next)) * Prime;
        hash = (hash ^ hash >> 29) * Prime;
    }
    return hash;
}

static std::string DigestOf(std::string_view json) {
    const Mistakes ignored;
    const std::string digits = Text(HashOf(ParseJson(json, "document")));
    return std::string(DigestLength - digits.size(), '0') + digits;
}

void SyncRecord::NoteSent(std::string_view json) const {
    std::string digests = Preferences::GetText(UnansweredPrefix + _suffix);
    const std::string digest = DigestOf(json);
    if (digests.find(digest) != std::string::npos) return;
    // Of a long outage the first ones and the last ones may have arrived.
    if (digests.size() >= MostUnanswered * DigestLength) digests.erase(MostUnanswered / 2 * DigestLength, DigestLength);
    Preferences::SetText(UnansweredPrefix + _suffix, digests + digest);
}

bool SyncRecord::WasSent(std::string_view json) const {
    return Preferences::GetText(UnansweredPrefix + _suffix).find(DigestOf(json)) != std::string::npos;
}

void SyncRecord::ForgetSent() const { Preferences::Delete(UnansweredPrefix + _suffix); }

static std::string GetFolderPath() {
    return Text(NakamaLoginState::LocalDataFolderPrefix, NakamaLoginState::DeviceID());
}
static std::string GetFilePath(std::string_view dataKey) { return Text(GetFolderPath(), "/", dataKey, ".data"); }

void NakamaStorage::LogLine(std::string_view line) { NakamaLog::LogInfo("<color=cyan>[Storage]</color> ", line); }

void NakamaStorage::WriteToLocal(std::string_view dataKey, std::string_view data) {
    DataFolder::Save(GetFilePath(dataKey), ToBase64(data));
    SyncRecord(dataKey).UpdateLastSavedUnixTime(Time::Utc());
    LogInfo("Saved to local: ", dataKey);
}

std::string NakamaStorage::ReadFromLocal(std::string_view dataKey) {
    std::string encoded;
    if (!DataFolder::Read(GetFilePath(dataKey), encoded)) return {};
    LogInfo("Read from local: ", dataKey);
    std::string data = FromBase64(encoded);
    if (data.empty()) SetAside(dataKey);
    return data;
}

void NakamaStorage::SetAside(std::string_view dataKey) { DataFolder::SetAside(GetFilePath(dataKey)); }

void NakamaStorage::CleanLocalData() {
    for (const std::string& file : DataFolder::List(GetFolderPath())) DataFolder::Delete(file);
}

NakamaStorage::NakamaStorage(NakamaServer* nakama) : _nakama(nakama) {}

bool NakamaStorage::IsOnline() const {
    return _nakama && _nakama->IsUserAuthenticated() && Device::network != Device::Network::None;
}

bool NakamaStorage::HasCooledDown(int64_t since) {
    const int64_t seconds = TrustedTime::Timestamp() - since;
    return seconds >= CloudCooldownInSeconds || seconds < 0;  // the clock was set back meanwhile
}

bool NakamaStorage::TakeChangeOfUser() const {
    const std::string key = LastSeenUserPrefix + NakamaLoginState::DeviceID();
    const std::string before = Preferences::GetText(key);
    Preferences::SetText(key, _nakama->UserId());
    return !before.empty() && before != _nakama->UserId();
}

Task<NakamaStorage::Written> NakamaStorage::WriteToCloud(std::string dataKey, std::string data) {
    const SyncRecord record(dataKey);
    LogInfo("Writing to Cloud: ", dataKey);
    _lastCloudWriteTimestamps = TrustedTime::Timestamp();
    record.NoteSent(data);
    const auto session = _nakama->Client().Session;
    try {
        const NakamaHttp::WriteStorageObject object{CollectionName, dataKey, data, record.GetLastSeenVersion()};
        const NakamaHttp::StorageObjectAcks reply = co_await _nakama->Client().WriteStorageObjectsAsync({{object}});
        if (!reply.Acks.empty() && !reply.Acks[0].Version.value_or("").empty()) {
            record.UpdateLastSeenVersion(*reply.Acks[0].Version);
            record.ForgetSent();
            co_return Written::Acknowledged;
        }
        NakamaLog::LogError("Failed to write object, no acks received for : ", dataKey);
    } catch (const std::exception& failure) {
        const auto* refusal = dynamic_cast<const Nakama::ApiResponseException*>(&failure);
        if (refusal && refusal->GrpcStatusCode == Nakama::GrpcStatusCode::INVALID_ARGUMENT)
            co_return Written::VersionMismatch;
        // Every session runs out some day: the next one is being fetched, and the document stays pending.
        const bool hasRunOut = refusal && refusal->IsUnAuthenticated() && session && session->IsExpired();
        if (hasRunOut) NakamaLog::LogWarning("Failed to write. ", failure.what());
        else NakamaLog::LogError("Failed to write. ", failure.what());
    }
    co_return Written::Failed;
}

Task<NakamaHttp::StorageObjects> NakamaStorage::ReadObjects(NakamaHttp::NakamaHttpClient& client,
                                                            const std::vector<std::string_view>& dataKeys) {
    NakamaHttp::ReadStorageObjectsRequest request;
    for (const std::string_view key : dataKeys)
        request.ObjectIds.push_back({CollectionName, std::string(key), client.Session.value().UserId});
    return client.ReadStorageObjectsAsync(std::move(request));
}

Task<std::optional<NakamaHttp::StorageObjects>> NakamaStorage::ReadFromCloud(std::vector<std::string_view> dataKeys) {
    for (const std::string_view key : dataKeys) LogInfo("Reading from Cloud ", key);
    _lastCloudReadTimestamps = TrustedTime::Timestamp();
    try {
        co_return co_await ReadObjects(_nakama->Client(), dataKeys);
    } catch (const std::exception& failure) {
        std::string keys;
        for (const std::string_view key : dataKeys) keys += Text(key, " ");
        NakamaLog::LogError("Failed to read object. ", keys, "Reason: ", failure.what());
        if (const auto* refusal = dynamic_cast<const Nakama::ApiResponseException*>(&failure))
            NakamaLog::LogError("error code: ", Printed(refusal->GrpcStatusCode));
    }
    co_return std::nullopt;
}
