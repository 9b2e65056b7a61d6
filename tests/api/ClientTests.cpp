#include "TestServer.h"
#include "api/NakamaHttpClient.h"
#include "api/Wire.h"
#include "base/Base64.h"
#include "services/sdk/WebRequest.h"
#include <doctest/doctest.h>

using namespace NakamaHttp;

namespace {
struct Line : Nakama::INakamaCallbacks, Tracked {
    void ReAuthenticate() override { ++signInsWanted; }

    void RunUntil(const std::function<bool()>& hasCome) {
        for (int frames = 0; !hasCome(); world.Frame(0.001f)) {
            REQUIRE(++frames < 30'000);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    template <class T> Task<T> Finished(Task<T> task) {
        RunUntil([&] { return !task.IsRunning(); });
        return task;
    }
    // As the server saw it, whatever it answered.
    template <class T> std::string Sent(Task<T> task) {
        const size_t before = seen;
        const std::string error = Finished(task).Error();
        seen = server.Requests().size();
        if (seen == before) return "nothing";
        const ServerRequest request = server.Requests().back();
        return Text(request.method, " ", request.target, " ", request.body);
    }
    void SignIn() { Sent(client.AuthenticateDeviceAsync({AccountDevice{"d"}})); }

    std::string Outcome() {
        std::string outcome;
        client.GetAccount({this, [&](const Account&) { outcome += "success"; }},
                          {this, [&](const Nakama::ApiResponseException& refusal) { outcome += refusal.ToString(); }},
                          {this, [&](const std::exception& failure) {
                               outcome +=
                                   dynamic_cast<const Nakama::CancellationException*>(&failure) ? "late" : "failure";
                           }});
        CHECK(outcome.empty());
        RunUntil([&] { return !outcome.empty(); });
        return outcome;
    }

    World world;
    TestServer server;
    const std::string key = server.Data()->serverKey;
    NakamaHttpClient client{"http", "127.0.0.1", server.Port(), key, this, 15};
    int signInsWanted = 0;
    size_t seen = 0;
};
}

TEST_CASE_FIXTURE(Line, "a sign-in goes with the server's key, and what follows with its token") {
    CHECK(Sent(client.ReadinessAsync()) == "nothing");
    CHECK(Outcome() == "failure");
    CHECK(Sent(client.AuthenticateDeviceAsync({.Account = AccountDevice{"d"}, .OstrelId = "a&b=é", .UtcOffset = -5})) ==
          R"(POST /v2/account/authenticate/device?ostrel_id=a%26b%3D%C3%A9&utc_offset=-5& {"id":"d"})");
    const ServerRequest signIn = server.Requests().back();
    CHECK(signIn.Header("Authorization") == "Basic " + ToBase64(key + ":"));
    CHECK(signIn.Header("Accept") == "application/json");
    CHECK(!signIn.headers.contains("Content-Type"));
    REQUIRE(client.Session);
    CHECK(client.Session->Created);
    CHECK(server.Data()->players.contains(client.Session->UserId));

    const std::string token = client.Session->AuthToken;
    for (const char* reply : {"{}", R"({"token": "no token"})"}) {
        server.Add({"POST", 1, false, ServerReply{200, reply}});
        CHECK(Finished(client.SessionRefreshAsync({"r"})).Error() == "the reply holds no session");
    }
    CHECK(Outcome() == "success");
    CHECK(server.Requests().back().Header("Authorization") == "Bearer " + token);
}

TEST_CASE_FIXTURE(Line, "a request's fields go into its path, its query or its body") {
    SignIn();
    CHECK(Sent(client.AuthenticateFacebookAsync({.Create = false, .Sync = true})) ==
          "POST /v2/account/authenticate/facebook?create=false&sync=true& null");
    CHECK(Sent(client.LinkFacebookAsync({AccountFacebook{""}})) == R"(POST /v2/account/link/facebook {"token":""})");
    CHECK(Sent(client.AuthenticateEmailRequestCodeAsync({"a@b"})) ==
          R"(POST /v2/login/email/get_code {"email":"a@b","create":false})");
    CHECK(Sent(client.ListLeaderboardPlayerDataRecordsAsync({{"u&", "v"}, "P V/P"})) ==
          "GET /v2/leaderboard/player_data/P%20V%2FP?limit=0&offset=0&owner_ids=u%26&owner_ids=v& ");
    CHECK(Sent(client.ListLeaderboardRecordsAroundOwnerAsync({.LeaderboardId = "{owner_id}", .OwnerId = "u"})) ==
          "GET /v2/leaderboard/%7Bowner_id%7D/owner/u ");
    CHECK(Sent(client.AssociateOstrelIdAsync({"o"})) == "PUT /v2/account/associate_ostrel_id/o ");
    CHECK(Sent(client.SleepAsync({})) == "GET /v2/debug/sleep?duration=0& ");
    CHECK(Sent(client.GetPlayerProfileAsync()) == "POST /v2/player_profile {}");

    for (const String& id : {String(), String(""), String("."), String("..")})
        CHECK(Sent(client.DeleteLeaderboardRecordAsync({id})) == "nothing");
}

// A key that its request doesn't have would be left out in silence.
TEST_CASE("each place in a path and each word of a query names a field of the request") {
    int endpoints = 0;
    const auto check = [&](auto request, std::string_view path, std::string_view query) {
        std::vector<std::string> keys{""};
        PlainFields::Each(request, [&](std::string_view name, auto&) { keys.push_back(Wire::KeyOf(name)); });
        std::vector<std::string_view> named = Split(query, ' ');
        for (const std::string_view part : Split(path, '/'))
            if (part.starts_with('{')) named.push_back(part.substr(1, part.size() - 2));
        for (const std::string_view key : named) CHECK_MESSAGE(std::ranges::count(keys, key) == 1, path, " ", key);
        ++endpoints;
    };
#define ENDPOINT(Name, method, path, query, authorisation, body, Request, Reply) check(Request{}, path, query);
#include "api/Endpoints.h"
#undef ENDPOINT
    CHECK(endpoints == 66);
}

TEST_CASE_FIXTURE(Line, "whatever a server answers ends in exactly one callback, and the client goes on") {
    SignIn();
    const auto refusal = [](std::string_view status, std::string_view message, std::string_view code) {
        return Text("ApiResponseException(HttpStatusCode=", status, ", Message='", message, "', GrpcStatusCode=", code,
                    ")");
    };
    const struct {
        Fault fault;
        std::string outcome;
        int signInsWanted = 0;
    } cases[] = {
        {{.reply = ServerReply{404, R"({"message": "boom", "code": 5})"}}, refusal("NotFound", "boom", "NOT_FOUND")},
        {{.reply = ServerReply{401, "{}"}}, refusal("Unauthorized", "", "OK"), 1},
        {{.reply = ServerReply{401, ""}}, "failure"},
        {{.reply = ServerReply{400, R"({"code": 16})"}}, refusal("BadRequest", "", "UNAUTHENTICATED"), 1},
        {{.reply = ServerReply{502, "<html>Bad Gateway</html>"}}, "failure"},
        {{.reply = ServerReply{500, R"({"code": "x", "message": {}})"}}, "failure"},
        {{.reply = ServerReply{200, R"({"user": {"id": "u)"}}, "failure"},
        {{.reply = ServerReply{200, ""}}, "failure"},
        {{.isCut = true}, "failure"},
        {{.isHeld = true}, "late"},
    };
    for (const auto& expected : cases) {
        CAPTURE(expected.outcome);
        client.Timeout = expected.fault.isHeld ? 1 : 15;
        server.Add(expected.fault);
        CHECK(Outcome() == expected.outcome);
        CHECK(std::exchange(signInsWanted, 0) == expected.signInsWanted);
        server.Mend();
        client.Timeout = 15;
        CHECK(Outcome() == "success");
    }
}

TEST_CASE("a refusal carries the reply's details") {
    using Nakama::ApiResponseException;
    CHECK(Printed(ApiResponseException::FromReply(404, R"({"error": {"a": 1}})").Data["a"]) == "1");
    CHECK(Printed(ApiResponseException::FromReply(404, R"({"error": "why"})").Data["error"]) == "why");
}

TEST_CASE_FIXTURE(Line, "cookies go back to the server, and a body can be compressed") {
    server.Add({.cookie = "route=7; Path=/"});
    SignIn();
    Outcome();
    CHECK(client.GetCookieString() == "route=7");
    CHECK(server.Requests().back().Header("Cookie") == "route=7");

    Nakama::HttpRequestAdapter packing(nullptr, {.decompression = true, .compression = true});
    CHECK(Sent(packing.SendAsync("PUT", client.BaseUri + "/x", {}, "some text", 15)) == "PUT /x some text");
    CHECK(server.Requests().back().Header("Content-Encoding") == "gzip");
}

TEST_CASE_FIXTURE(Line, "the publisher's requests send only a plain header, and report a failure once") {
    using Ostrel::Network::WebRequest;
    for (const auto& [value, sent] : {std::pair{"Plain 1", "Plain 1"}, {"a\r\nb: c", ""}}) {
        WebRequest::requestHeader = {"X-Game", value};
        CHECK(Sent(WebRequest::PostAsync(client.BaseUri + "/x", "{}")) == "POST /x {}");
        CHECK(server.Requests().back().Header("X-Game") == sent);
        CHECK(server.Requests().back().Header("Content-Type") == "application/json");
    }
    WebRequest::requestHeader = {};

    const Log::Capture log;
    std::string outcome;
    WebRequest::Get(client.BaseUri + "/x", {this, [&](auto&) { outcome += "success"; }},
                    {this, [&](const HttpReply& reply) { outcome += Text(reply.status); }});
    RunUntil([&] { return !outcome.empty(); });
    CHECK(outcome == "501");
    CHECK(log.lines.size() == 1);
}
