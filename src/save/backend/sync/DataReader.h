#pragma once
#include "save/backend/sync/NakamaStorage.h"
#include "save/backend/sync/StoredDocument.h"

// Fills documents from their files, and decides between those and the server's copies.
class DataReader : public Tracked {
public:
    explicit DataReader(NakamaStorage& storage) : _storage(storage) {}

    static void ReadFromLocal(StoredDocument& document);  // a missing or damaged file is written anew
    Task<bool> ReadFromCloud(StoredDocuments documents);  // in one request; answers whether the server did
    // Writes it as the document's file, and remembers that the two agree.
    static void WriteServerCopy(std::string_view json, const NakamaHttp::StorageObject& object);

    Event<> OnDataReplaced;

private:
    bool TakeIfNewer(StoredDocument& document, const NakamaHttp::StorageObject& object);
    NakamaStorage& _storage;
};
