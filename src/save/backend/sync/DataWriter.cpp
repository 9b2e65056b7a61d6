#include "save/backend/sync/DataWriter.h"
#include "save/backend/NakamaLog.h"
#include "save/backend/sync/DataReader.h"
#include "scene/Time.h"

// Enough for the write that follows a conflict. Any later, another device may well have written in between.
constexpr double FreshVersionSeconds = 60;

void DataWriter::WriteToLocal(const StoredDocuments& documents) {
    for (StoredDocument* document : documents) {
        if (!document->TakeChange()) continue;
        NakamaStorage::WriteToLocal(document->Key(), document->LocalForm());
        SyncRecord(document->Key()).SetPending(true);
    }
}

Routine DataWriter::WriteToCloud(StoredDocuments documents) {
    WriteToLocal(documents);
    std::vector<Routine> writes;
    for (StoredDocument* document : documents) writes.push_back(Send(document));
    for (Routine& write : writes) co_await write;
}

Routine DataWriter::Send(StoredDocument* document) {
    const std::string key(document->Key()), sent = document->LocalForm();
    const std::optional<double> readAgainAt = std::exchange(document->readAgainAt, {});
    const bool hadFreshVersion = readAgainAt && Time::Real() - *readAgainAt < FreshVersionSeconds;
    const NakamaStorage::Written written = co_await _storage.WriteToCloud(key, document->ServerForm());

    if (written == NakamaStorage::Written::Acknowledged) {
        NakamaStorage::LogInfo("Saved to Cloud: ", key);
        if (document->LocalForm() == sent) SyncRecord(key).SetPending(false);
    } else if (written == NakamaStorage::Written::Failed) {
        NakamaStorage::LogInfo("error Writing to Cloud : ", key);
    } else if (hadFreshVersion) {
        NakamaLog::LogError("Failed to write. The server refuses ", key, " with the version just read.");
    } else {
        NakamaStorage::LogInfo("version mismatch on Writing to Cloud, we need to read again : ", key);
        if (co_await _reader.ReadFromCloud({document})) document->readAgainAt = Time::Real();
    }
}
