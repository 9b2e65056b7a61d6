#pragma once
#include "save/backend/sync/NakamaDataHandler.h"
#include <deque>

// All save documents of one start of the backend. Before they are loaded, and once they are cleared, they can still be
// used, but nothing of them is kept.
class DataManager : public Tracked {
public:
    void AddDataToSystem(DocumentType type);  // until they are loaded
    ServerBaseData* GetData(const Description& type) const;
    const StoredDocuments& Documents() const { return _order; }
    bool IsLoaded() const { return _isLoaded; }

    Routine LoadAll(NakamaServer* nakama);  // ends within the call unless a server is asked
    void WriteToLocal() const;              // the documents that have changed
    void Tick();                            // writes them, and sends what is pending if it is time
    Task<bool> SendPending();               // now; answers whether the server has everything

    void ClearData();  // deletes the files
    void ClearOldDataAndWriteNewOne(const NakamaHttp::StorageObjects& newStorage);

    Event<> OnDataReplaced;  // by the server's newer copies, after the load

private:
    void OnReaderReplacedData() const;

    std::deque<StoredDocument> _documents;
    StoredDocuments _order;
    std::unique_ptr<NakamaDataHandler> _dataHandler;
    bool _isLoaded = false;
};
