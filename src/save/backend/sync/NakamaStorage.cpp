#include "save/backend/sync/NakamaStorage.h"
#include "api/NakamaHttpClient.h"
#include "base/Base64.h"
#include "save/backend/NakamaLog.h"
#include "save/backend/session/NakamaLoginState.h"
#include "store/DataFolder.h"

static std::string GetFolderPath() {
    return Text(NakamaLoginState::LocalDataFolderPrefix, NakamaLoginState::DeviceID());
}
static std::string GetFilePath(std::string_view dataKey) { return Text(GetFolderPath(), "/", dataKey, ".data"); }

void NakamaStorage::LogLine(std::string_view line) { NakamaLog::LogInfo("<color=cyan>[Storage]</color> ", line); }

void NakamaStorage::WriteToLocal(std::string_view dataKey, std::string_view data) {
    DataFolder::Save(GetFilePath(dataKey), ToBase64(data));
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

Task<NakamaHttp::StorageObjects> NakamaStorage::ReadFromCloud(Ref<NakamaHttp::NakamaHttpClient> client,
                                                              std::vector<std::string_view> dataKeys) {
    const NakamaHttp::String user = client->Session.value().UserId;
    NakamaHttp::ReadStorageObjectsRequest request;
    for (const std::string_view key : dataKeys) {
        LogInfo("Reading from Cloud ", key);
        request.ObjectIds.push_back({CollectionName, std::string(key), user});
    }
    try {
        NakamaHttp::StorageObjects found = co_await client->ReadStorageObjectsAsync(std::move(request));
        for (const NakamaHttp::StorageObject& object : found.Objects) {
            if (object.UserId != user) throw std::runtime_error("the server has sent another player's documents");
            LogInfo("Read from Cloud: ", object.Key.value_or(""));
        }
        co_return found;
    } catch (const std::exception& failure) {
        const auto* refusal = dynamic_cast<const Nakama::ApiResponseException*>(&failure);
        for (const std::string_view key : dataKeys) {
            NakamaLog::LogError("Failed to read object. ", key, " Reason: ", failure.what());
            if (refusal) NakamaLog::LogError("error code: ", Printed(refusal->GrpcStatusCode));
        }
        throw;
    }
}
