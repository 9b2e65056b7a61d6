#include "save/backend/sync/DataManager.h"

void DataManager::AddDataToSystem(DocumentType type) {
    if (_dataHandler) return;
    if (GetData(*type.description)) throw std::logic_error(Text(type.description->name, " is declared twice"));
    _order.push_back(&_documents.emplace_back(type));
}

ServerBaseData* DataManager::GetData(const Description& type) const {
    for (const StoredDocument* document : _order)
        if (&document->Type() == &type) return &document->Data();
    return nullptr;
}

Routine DataManager::LoadAll(NakamaServer* nakama) {
    WriteToLocal();  // a second load takes no change back
    _isLoaded = false;
    _dataHandler = std::make_unique<NakamaDataHandler>(_order, nakama);
    co_await _dataHandler->Load();
    _dataHandler->OnDataReplaced().Add<&DataManager::OnReaderReplacedData>(this);
    _isLoaded = true;
    for (const StoredDocument* document : _order) document->OnLoaded();
}

void DataManager::OnReaderReplacedData() const { OnDataReplaced.Raise(); }

void DataManager::WriteToLocal() const {
    if (_isLoaded) _dataHandler->Save();
}

void DataManager::Tick() {
    WriteToLocal();
    if (_isLoaded) _dataHandler->Tick();
}

Task<bool> DataManager::SendPending() {
    if (!_isLoaded) co_return false;
    co_return co_await _dataHandler->SendPending();
}

void DataManager::ClearData() {
    _isLoaded = false;
    _dataHandler.reset();
    NakamaStorage::CleanLocalData();
}

void DataManager::ClearOldDataAndWriteNewOne(const NakamaHttp::StorageObjects& newStorage) {
    const std::unique_ptr<NakamaDataHandler> lastHandler = std::move(_dataHandler);
    ClearData();
    lastHandler->WriteLocalData(newStorage);
}
