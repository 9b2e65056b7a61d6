#pragma once
#include "api/messages/Values.h"

// What the server knows of its clients, the publisher's remote values, and the server's own diagnostics.
namespace NakamaHttp {

struct ClientPlatform {
    String Platform;
    int UpdatedUnix = 0;
};
struct ClientVersion {
    String Version;
    int UpdatedUnix = 0;
};
struct ClientInstallSource {
    Map<int> InstallSourceHistory;
    String InstallSource;
    int UpdatedUnix = 0;
};
struct ClientAttributes {
    std::optional<ClientPlatform> Platform;
    std::optional<ClientVersion> Version;
    std::optional<ClientInstallSource> InstallSource;
};
struct GetUserClientAttributesReq {
    String UserId;
};
struct GetUserClientAttributesResp {
    std::optional<NakamaHttp::ClientAttributes> ClientAttributes;
    String UserId;
};
struct DeleteUserClientAttributesReq {
    String UserId;
};
struct DeleteUserClientAttributesResp {};
struct GetUserLastActiveTimeReq {
    String UserId;
};
struct GetUserLastActiveTimeResp {
    String UserId;
    int LastActiveTimeUnix = 0;
};

struct GetOstrelDialConfigReq {
    String ConfigId, FeatureId;
};
struct OstrelDialConfig {
    String ConfigId, ConfigJson;
};
using GetOstrelDialConfigResp = OstrelDialConfig;
using SetOstrelDialConfigReq = OstrelDialConfig;
using SetOstrelDialConfigResp = OstrelDialConfig;

struct OnSessionInitReq {
    String Platform, Version, InstallSource;
};
struct OnSessionInitResp {};
struct StringValue {
    String Value;
};
struct EchoResponse {
    List<std::string> Ips;
};
struct ServerTime {
    int EpochSeconds = 0;
};
struct SleepReq {
    int Duration = 0;
};

struct Rpc {
    String Id, Payload, HttpKey;
};
struct GenericRpcMessageContainer {
    std::optional<NakamaHttp::Rpc> Rpc;
};

enum class EnumValue { ENUM_VAL_1, ENUM_VAL_2 };

struct CodegenEchoSubMessage {
    Map<int64_t> StringInt64Map;
    List<std::string> RepeatedString;
    int Int32Field = 0;
    int64_t Int64Field = 0;
};

// Every kind of value that a message can carry, for a round trip that tries the rules of the wire.
struct CodegenEchoMessage {
    std::optional<CodegenEchoSubMessage> NullMessage, FilledMessage;
    Map<std::string> StringStringMap;
    Map<int> StringInt32Map;
    Map<int64_t> StringInt64Map;
    Map<double> StringDoubleMap;
    Map<bool> StringBoolMap;
    Map<CodegenEchoSubMessage> StringMessageMap;
    Map<EnumValue> StringEnumMap;
    Map<int, int> Int32Int32Map;
    Map<std::string, int> Int32StringMap;
    List<int> Int32ListEmpty, Int32ListSingleItem, Int32ListMultiItem;
    List<int64_t> Int64ListEmpty, Int64ListSingleItem, Int64ListMultiItem;
    List<bool> BoolListEmpty, BoolListSingleItem, BoolListMultiItem;
    List<double> DoubleListEmpty, DoubleListSingleItem, DoubleListMultiItem;
    List<CodegenEchoSubMessage> MessageListEmpty, MessageListSingleItem, MessageListMultiItem;
    List<std::string> StringListEmpty, StringListSingleItem, StringListMultiItem;
    List<EnumValue> EnumListEmpty, EnumListSingleItem, EnumListMultiItem;
    String NullString;
    int NullInt32 = 0;
    int64_t NullInt64 = 0;
    bool NullBool = false;
    double NullDouble = 0;
    String EmptyString, FilledString;
    int FilledInt32 = 0;
    int64_t FilledInt64 = 0;
    bool FilledBool = false;
    double FilledDouble = 0;
    EnumValue FilledEnum{};
};

}
