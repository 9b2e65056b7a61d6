#pragma once
#include "api/messages/Values.h"

// The JSON documents that the server keeps for a user. A version changes with every write.
namespace NakamaHttp {

struct ReadStorageObjectId {
    String Collection, Key, UserId;
};
struct ReadStorageObjectsRequest {
    List<ReadStorageObjectId> ObjectIds;
};
struct StorageObject {
    String Collection, Key, UserId, Value, Version, UpdateTime;
};
struct StorageObjects {
    List<StorageObject> Objects;
};
struct StorageObjectJson {
    String Collection, Key, UserId;
    std::optional<Map<Object>> Value;
    String Version, UpdateTime;
};
struct StorageObjectsJson {
    List<StorageObjectJson> Objects;
};

struct WriteStorageObject {
    String Collection, Key, Value;
    String Version;  // that the writer saw last
};
struct WriteStorageObjectsRequest {
    List<WriteStorageObject> Objects;
};
struct WriteStorageObjectJson {
    String Collection, Key;
    std::optional<Map<Object>> Value;
    String Version;
};
struct WriteStorageObjectsJsonRequest {
    List<WriteStorageObjectJson> Objects;
};
struct StorageObjectAck {
    String Collection, Key, Version, UserId;
};
struct StorageObjectAcks {
    List<StorageObjectAck> Acks;
};

struct DeleteStorageObjectId {
    String Collection, Key;
};
struct DeleteStorageObjectsRequest {
    List<DeleteStorageObjectId> ObjectIds;
};

}
