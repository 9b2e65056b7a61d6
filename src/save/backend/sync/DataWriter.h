#pragma once
#include "save/backend/sync/NakamaStorage.h"
#include "save/backend/sync/StoredDocument.h"

class DataReader;

// Writes changed documents to their files, and from there to the server. One stays pending until the server has
// acknowledged what its file holds.
class DataWriter : public Tracked {
public:
    DataWriter(NakamaStorage& storage, DataReader& reader) : _storage(storage), _reader(reader) {}

    static void WriteToLocal(const StoredDocuments& documents);
    Routine WriteToCloud(StoredDocuments documents);  // side by side, a request each

private:
    Routine Send(StoredDocument* document);

    NakamaStorage& _storage;
    DataReader& _reader;
};
