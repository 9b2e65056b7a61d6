#include "save/backend/sync/NakamaDataHandler.h"

// Sent unseen, it might overwrite a copy of which this device knows nothing.
static bool MustBeReadFirst(const StoredDocument* document) {
    if (document->wasAskedFor) return false;
    const SyncRecord record(document->Key());
    return record.IsProvisional() || record.GetLastSeenVersion().empty();
}

static bool IsPending(const StoredDocument* document) { return SyncRecord(document->Key()).IsPending(); }

Routine NakamaDataHandler::Load() {
    for (StoredDocument* document : _documents) DataReader::ReadFromLocal(*document);
    if (!_storage.CanReadFromCloud(false)) co_return;
    CheckUser();
    co_await _reader.ReadFromCloud(_documents);
}

// Another device may have merged this one's account into its own. Its player has chosen which progress goes on.
void NakamaDataHandler::CheckUser() {
    if (!_storage.TakeChangeOfUser()) return;
    for (StoredDocument* document : _documents) {
        SyncRecord(document->Key()).SetProvisional(true);
        document->wasAskedFor = false;
    }
}

void NakamaDataHandler::Tick() {
    if (!_round.IsRunning() && _storage.IsOnline()) _round = Synchronise(false);
}

Routine NakamaDataHandler::Synchronise(bool force) {
    CheckUser();
    StoredDocuments unread, ready;
    std::ranges::copy_if(_documents, std::back_inserter(unread), MustBeReadFirst);
    if (!unread.empty() && _storage.CanReadFromCloud(force)) co_await _reader.ReadFromCloud(unread);

    if (!_storage.CanWriteToCloud(force)) co_return;
    CheckUser();
    for (StoredDocument* document : _documents)
        if (IsPending(document) && !MustBeReadFirst(document)) ready.push_back(document);
    co_await _writer.WriteToCloud(ready);
}

Task<bool> NakamaDataHandler::SendPending() {
    while (_round.IsRunning()) co_await _round;
    Save();
    if (_storage.IsOnline()) {
        _round = Synchronise(true);
        co_await _round;
    }
    co_return std::ranges::none_of(_documents, IsPending);
}

void NakamaDataHandler::WriteLocalData(const NakamaHttp::StorageObjects& newStorage) {
    _storage.TakeChangeOfUser();
    for (const NakamaHttp::StorageObject& object : newStorage.Objects)  // a server's word becomes no file name
        if (std::ranges::find(_documents, object.Key.value_or(""), &StoredDocument::Key) != _documents.end())
            DataReader::WriteServerCopy(object.Value.value_or(""), object);
}
