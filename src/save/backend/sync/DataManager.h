#pragma once
#include "save/backend/sync/NakamaStorage.h"
#include "save/backend/sync/StoredDocument.h"
#include <deque>

class NakamaServer;

// All save documents of one start of the backend, in their files and on the server. Before they are loaded, and once
// they are cleared, they can still be used, but nothing of them is kept.
//
// The documents belong together: gold is in one, what it has bought in another. So one round with the server reads all
// copies, decides once for all of them, and writes all that is pending in one request, which the server takes whole or
// not at all. The server's set wins, unless this device is further on in the campaign. No clock is asked.
class DataManager : public Tracked {
public:
    void AddDataToSystem(DocumentType type);  // until they are loaded
    ServerBaseData* GetData(const Description& type) const;
    const StoredDocuments& Documents() const { return _order; }
    bool IsLoaded() const { return _isLoaded; }

    // Ends within the call unless there is a server, and soon even if that doesn't answer. Its first round follows the
    // sign-in, and may end later.
    Routine LoadAll(NakamaServer* nakama, Routine signIn = {});
    void WriteToLocal() const;  // the documents that have changed
    void Tick();                // writes them, and begins a round if it is time
    Task<bool> SendPending();   // now; answers whether the server has everything

    void ClearData();  // deletes the files
    void ClearOldDataAndWriteNewOne(const NakamaHttp::StorageObjects& newStorage);

    Event<> OnDataReplaced;  // by the server's copies, after the load

private:
    // A document, and what the server has of it.
    struct Pair {
        bool IsSeen() const;
        StoredDocument* document;
        const NakamaHttp::StorageObject* object;  // none: nothing
        StoredDocument::Copy copy;
    };

    bool IsOnline() const;
    bool HasPending() const;
    double SecondsBetweenRounds() const;
    Routine FirstRound(Routine signIn);
    Routine Synchronise();  // one round, which reports its own failure
    Task<bool> Exchange();
    void CheckUser() const;
    void Reconcile(const NakamaHttp::StorageObjects& found);
    static bool IsOursNewer(const std::vector<Pair>& pairs);
    Task<bool> WritePending();

    std::deque<StoredDocument> _documents;
    StoredDocuments _order;
    Ref<NakamaServer> _nakama;  // none: the game has no server
    Routine _round;             // one at a time
    double _lastRound = 0;      // when it began, in real time
    int _failures = 0;          // in a row
    bool _isLoaded = false;
};
