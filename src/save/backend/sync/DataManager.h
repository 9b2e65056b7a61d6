#pragma once
#include "save/backend/sync/NakamaStorage.h"
#include "save/backend/sync/StoredDocument.h"
#include <deque>

class NakamaServer;

// All save documents of one start of the backend, in their files and on the server. Before they are loaded, and once
// they are cleared, they can still be used, but nothing of them is kept.
//
// The documents belong together: gold is in one, what it has bought in another. So all are sent in one request, which
// the server takes whole, or refuses when another device has written meanwhile. Then, and at the start, all its copies
// are read, and one choice is made for all: the set that is further on replaces the other. No clock is asked.
class DataManager : public Tracked {
public:
    void AddDataToSystem(DocumentType type);  // until they are loaded
    ServerBaseData* GetData(const Description& type) const;
    const StoredDocuments& Documents() const { return _order; }
    bool IsLoaded() const { return _isLoaded; }

    // Ends within the call unless there is a server, and otherwise with its answer.
    Routine LoadAll(NakamaServer* nakama, Routine signIn = {});
    void WriteToLocal();       // the documents that have changed
    void Tick();               // writes them, and begins a round if it is time
    Task<bool> SendPending();  // now; answers whether the server has everything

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
    static bool HasPending();
    static void SetPending(bool isPending);

    Routine Synchronise();  // one round: sends what is pending, and reads first if it must
    Routine Read();
    void CheckUser();
    bool Reconcile(const NakamaHttp::StorageObjects& found);  // answers whether they could be read
    void Choose(std::vector<Pair> pairs);
    static bool IsOursFurther(const std::vector<Pair>& pairs);
    Routine Write();

    std::deque<StoredDocument> _documents;
    StoredDocuments _order;
    Ref<NakamaServer> _nakama;  // none: the game has no server
    Routine _round;             // one at a time
    double _nextRound = 0;      // in real time, at the earliest
    int _changes = 0;           // written to the files so far
    bool _mustRead = true;      // before anything is sent
    bool _isLoaded = false;
};
