#include "api/Wire.h"
#include "api/messages/Friends.h"
#include "api/messages/Service.h"
#include "api/messages/Storage.h"
#include <doctest/doctest.h>

using namespace NakamaHttp;

template <class Message> static std::string Json(const Message& message) { return ToJson(Wire::Written(message)); }
template <class Message> static Message From(std::string_view json) { return Wire::ReadAs<Message>(Wire::Parse(json)); }

TEST_CASE("what is absent is left out, and what is empty or 0 is not") {
    CHECK(Json(Rpc{}) == "{}");
    CHECK(Json(GenericRpcMessageContainer{Rpc{.HttpKey = ""}}) == R"({"rpc":{"http_key":""}})");
    CHECK(Json(UpdatePlayerProfileReq{.DisplayName = "Ada"}) == R"({"badge_ids":[],"display_name":"Ada"})");
    CHECK(Json(UserId{"u"}) == R"({"user_id":"u"})");
    CHECK(Json(StringValue{"\"\\\x01\b\f/é"}) == R"({"value":"\"\\\u0001\b\f/é"})");

    const Node fresh = Wire::Written(CodegenEchoMessage{});
    CHECK(fresh.items.size() == 39);
    CHECK(fresh.items[1].name == "string_int32_map");
    CHECK(ToJson(fresh).ends_with(R"("filled_bool":false,"filled_double":0,"filled_enum":"ENUM_VAL_1"})"));
}

TEST_CASE("every kind of value comes back as it was sent, but for maps with numbers as keys") {
    CodegenEchoMessage sent{.FilledMessage = CodegenEchoSubMessage{.RepeatedString = {"a", ""}, .Int64Field = -5},
                            .BoolListMultiItem = {true, false},
                            .EnumListSingleItem = {static_cast<EnumValue>(7)},
                            .FilledInt64 = 9007199254740993,
                            .FilledDouble = 0.1,
                            .FilledEnum = EnumValue::ENUM_VAL_2};
    sent.StringMessageMap["a \"key\""].StringInt64Map["n"] = 1;
    sent.Int32Int32Map[1] = 2;
    CHECK(Json(sent).find(R"("int32_int32_map":{})") != std::string::npos);
    CHECK(Json(sent).find(R"("enum_list_single_item":["7"])") != std::string::npos);

    auto back = From<CodegenEchoMessage>(Json(sent));
    CHECK(back.FilledInt64 == 9007199254740993);
    CHECK(back.Int32Int32Map.isAbsent);
    back.Int32Int32Map.isAbsent = back.Int32StringMap.isAbsent = false;
    CHECK(Json(back) == Json(sent));
}

TEST_CASE("a reply is read leniently where the server may vary, and refused where it makes no sense") {
    const auto echo = From<CodegenEchoMessage>(R"({"filled_int64": "9007199254740993", "filled_bool": "true",
        "Filled_Int32": 4, "unknown": [1], "filled_enum": 1, "int32_list_empty": null, "filled_string": null})");
    CHECK(echo.FilledInt64 == 9007199254740993);
    CHECK(echo.FilledBool);
    CHECK(echo.FilledInt32 == 0);
    CHECK(echo.FilledEnum == EnumValue::ENUM_VAL_2);
    CHECK(echo.Int32ListEmpty.isAbsent);
    CHECK(!echo.Int64ListEmpty.isAbsent);
    CHECK(!echo.FilledString);

    constexpr const char* freeForm = R"({"value":{"big":12345678901234567,"tiny":1e-300,"list":[null,{"a":true}]}})";
    CHECK(Json(From<StorageObjectJson>(freeForm)) == freeForm);

    for (const char* json : {"", "[]", "5", R"({"status": "SUCC)", R"({"status": "success"})", R"({"data": []})",
                             R"({"data": {"friends": [{"created_at_unix": 1.5}]}})",
                             R"({"data": {"friends": [{"created_at_unix": 4294967296}]}})"}) {
        CAPTURE(json);
        CHECK_THROWS(From<SendFriendRequestResp>(json));
    }
}
