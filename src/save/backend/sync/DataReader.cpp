#include "save/backend/sync/DataReader.h"
#include "save/backend/NakamaLog.h"
#include "save/backend/TrustedTime.h"
#include "save/backend/sync/DataWriter.h"

constexpr double ClockTolerance = 3600;  // seconds

void DataReader::ReadFromLocal(StoredDocument& document) {
    const std::string json = NakamaStorage::ReadFromLocal(document.Key());
    StoredDocument::Copy copy = json.empty() ? StoredDocument::Copy{} : document.CreateFromRawData(json);
    if (copy.isWhole) return document.Replace(std::move(copy.data));

    if (!json.empty()) NakamaStorage::SetAside(document.Key());
    if (copy.data) document.Replace(std::move(copy.data));  // what could be read of it goes on
    else document.Init();
    NakamaStorage::WriteToLocal(document.Key(), document.LocalForm());
    const SyncRecord record(document.Key());
    record.SetProvisional(true);
    record.SetPending(true);
}

static double UpdateTimeOf(const NakamaHttp::StorageObject& object) {
    const std::string text = object.UpdateTime.value_or("");
    Date time;
    if (Date::ParseIso(text, time)) return time.ToUnix();
    NakamaLog::LogWarning("[CloudSave] Failed to parse Nakama update time: ", text);
    return 0;
}

// In whole seconds by the server's clock. A write that is said to lie in the future counts as long ago.
static double Believed(double time) {
    const double now = Time::Utc() + TrustedTime::DeviceClockOffset();
    return TrustedTime::Trusted() && time > now + ClockTolerance ? 0 : std::floor(time);
}

static bool IsServerCopyNewer(const SyncRecord& record, const NakamaHttp::StorageObject& object) {
    const double local = Believed(record.GetLastSavedUnixTime() + TrustedTime::DeviceClockOffset());
    const double server = Believed(UpdateTimeOf(object));
    return local < server || (local == server && !record.IsPending());
}

void DataReader::WriteServerCopy(std::string_view json, const NakamaHttp::StorageObject& object) {
    NakamaStorage::WriteToLocal(*object.Key, json);
    // The copy keeps the server's time and isn't sent back. Dated now, it would beat what another device has yet to
    // send.
    const SyncRecord record(*object.Key);
    record.UpdateLastSavedUnixTime(UpdateTimeOf(object) - TrustedTime::DeviceClockOffset());
    record.UpdateLastSeenVersion(object.Version.value_or(""));
    record.SetPending(false);
    record.SetProvisional(false);
    record.ForgetSent();
}

bool DataReader::TakeIfNewer(StoredDocument& document, const NakamaHttp::StorageObject& object) {
    const SyncRecord record(document.Key());
    const std::string version = object.Version.value_or(""), json = object.Value.value_or("");
    const bool isProvisional = record.IsProvisional();
    if (!isProvisional && version == record.GetLastSeenVersion()) return false;

    NakamaStorage::LogInfo("Version mismatch: ", document.Key());
    if (isProvisional || (!record.WasSent(json) && IsServerCopyNewer(record, object))) {
        StoredDocument::Copy copy = document.CreateFromRawData(json);
        if (copy.isWhole || (copy.data && isProvisional)) {
            document.Replace(std::move(copy.data));
            WriteServerCopy(document.LocalForm(), object);
            return true;
        }
    }
    record.UpdateLastSeenVersion(version);
    record.SetPending(true);
    return false;
}

Task<bool> DataReader::ReadFromCloud(StoredDocuments documents) {
    std::vector<std::string_view> keys;
    for (const StoredDocument* document : documents) keys.push_back(document->Key());
    const std::optional<NakamaHttp::StorageObjects> reply = co_await _storage.ReadFromCloud(keys);
    if (!reply) co_return false;
    if (TrustedTime::IsFetching()) co_await Until([] { return !TrustedTime::IsFetching(); });

    for (const NakamaHttp::StorageObject& object : reply->Objects) {
        const std::string key = object.Key.value_or("");
        NakamaStorage::LogInfo("Read from Cloud: ", key);
        if (std::ranges::find(keys, key) == keys.end())
            NakamaLog::LogError("Object key not present in m_LoadingDatas after reading from cloud : ", key);
    }

    DataWriter::WriteToLocal(documents);  // what has changed meanwhile is as new as it gets
    bool isAnyReplaced = false;
    for (StoredDocument* document : documents) {
        const SyncRecord record(document->Key());
        const auto object =
            std::ranges::find(reply->Objects, NakamaHttp::String(document->Key()), &NakamaHttp::StorageObject::Key);
        if (object != reply->Objects.end()) {
            isAnyReplaced |= TakeIfNewer(*document, *object);
        } else {
            record.UpdateLastSeenVersion("");
            record.SetPending(true);
        }
        record.SetProvisional(false);
        document->wasAskedFor = true;
    }
    if (isAnyReplaced) OnDataReplaced.Raise();
    co_return true;
}
