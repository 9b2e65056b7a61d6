#pragma once
#include "save/backend/sync/DataReader.h"
#include "save/backend/sync/DataWriter.h"

// Moves the documents between memory, the device and the server, and says when. Whatever is under way ends with it.
class NakamaDataHandler : public Tracked {
public:
    NakamaDataHandler(StoredDocuments documents, NakamaServer* nakama)
        : _documents(std::move(documents)), _storage(nakama) {}

    Routine Load();  // the files, then the server's copies if it can be asked
    void Save() const { DataWriter::WriteToLocal(_documents); }
    void Tick();               // sends what is pending, if it is time
    Task<bool> SendPending();  // now; answers whether the server has everything
    // Another account's documents become the files of the next start.
    void WriteLocalData(const NakamaHttp::StorageObjects& newStorage);

    Event<>& OnDataReplaced() { return _reader.OnDataReplaced; }

private:
    Routine Synchronise(bool force);
    void CheckUser();

    StoredDocuments _documents;
    NakamaStorage _storage;
    DataReader _reader{_storage};
    DataWriter _writer{_storage, _reader};
    Routine _round;  // one at a time
};
