#include "save/backend/sync/NakamaAccountMergeHandler.h"
#include "save/backend/sync/DataManager.h"

Task<AccountMergeOption> NakamaAccountMergeHandler::MergeAccounts(SharedClient newClient) {
    std::vector<std::string_view> keys;
    for (const StoredDocument* document : _dataManager.Documents()) keys.push_back(document->Key());
    _otherStorage = co_await NakamaStorage::ReadFromCloud(*newClient, keys);
    _selectedOption.reset();
    OnMergeConflict();
    co_await Until([this] { return _selectedOption.has_value(); });
    co_return *_selectedOption;
}

std::vector<std::unique_ptr<ServerBaseData>> NakamaAccountMergeHandler::GetServerData() const {
    const StoredDocuments& documents = _dataManager.Documents();
    std::vector<std::unique_ptr<ServerBaseData>> found;
    for (const NakamaHttp::StorageObject& object : _otherStorage.Objects) {
        const auto document = std::ranges::find(documents, object.Key.value_or(""), &StoredDocument::Key);
        if (document == documents.end())
            NakamaLog::LogWarning("[NakamaAccountMergeHandler] Unknown storage key '", object.Key.value_or(""),
                                  "' — skipping during merge.");
        else if (auto copy = (*document)->CreateFromRawData(object.Value.value_or("")); copy.data)
            found.push_back(std::move(copy.data));
    }
    return found;
}

void NakamaAccountMergeHandler::OnMergeConflict() {
    const auto owned = GetServerData();
    std::vector<const ServerBaseData*> otherData;
    for (const auto& data : owned) otherData.push_back(data.get());
    const auto choose = [this](AccountMergeOption option) { _selectedOption = _selectedOption.value_or(option); };
    _configurator.OpenCloudSaveSelectAccountPopUp(otherData, {this, choose});
}
