#include "api/NakamaHttpClient.h"
#include "api/Wire.h"
#include "app/Folders.h"
#include "app/Game.h"
#include "net/Http.h"
#include "scene/Background.h"
#include <doctest/doctest.h>

using namespace NakamaHttp;

namespace {
struct Exchange {
    std::string request, body, reply;
};

// protocol.txt by endpoint, with its named parts put in.
std::map<std::string, Exchange, std::less<>> ReadProtocol() {
    std::map<std::string, Exchange, std::less<>> protocol;
    std::vector<std::pair<std::string, std::string>> parts;
    Exchange* exchange = nullptr;
    const std::string text = ReadNamedFile(Text(ContentFolder, "/../tests/api/protocol.txt"));
    for (const std::string_view raw : Split(text, '\n')) {
        if (raw.empty() || raw[0] == '#') continue;
        const bool isPart = raw[0] == '$';
        const size_t start = isPart ? raw.find(' ') + 1 : 0;
        std::string line(raw.substr(start));
        for (const auto& [name, part] : parts)
            for (size_t at; (at = line.find(name)) != std::string::npos;) line.replace(at, name.size(), part);
        if (isPart) parts.emplace_back(raw.substr(0, start - 1), line);
        else if (line[0] == '<') exchange->reply = line.substr(2);
        else if (line[0] == '>') (exchange->request.empty() ? exchange->request : exchange->body) = line.substr(2);
        else exchange = &protocol[line];
    }
    return protocol;
}

// A text holds its own key, a number 7, and a list or a map one entry.
template <class T> void Fill(T& value, std::string_view key) {
    if constexpr (std::same_as<T, Object>) WriteValue(1, value, {});
    else if constexpr (std::same_as<T, std::string>) value = key;
    else if constexpr (std::same_as<T, bool>) value = true;
    else if constexpr (std::same_as<T, int64_t>) value = 9007199254740993;  // no double holds it
    else if constexpr (std::same_as<T, double>) value = 0.5;
    else if constexpr (std::is_arithmetic_v<T>) value = 7;
    else if constexpr (std::is_enum_v<T>) value = static_cast<T>(1);
    else if constexpr (Wire::isOptional<T>) Fill(value.emplace(), key);
    else if constexpr (Wire::IsList<T>) {
        typename T::value_type item{};  // a list of bool has no place to give away
        Fill(item, "a");
        value.push_back(std::move(item));
    } else if constexpr (Wire::IsMap<T> && Wire::HasTextKeys<T>) Fill(value["k"], "v");
    else if constexpr (Wire::IsMap<T>) Fill(value[1], "v");
    else PlainFields::Each(value, [](std::string_view name, auto& field) { Fill(field, Wire::KeyOf(name)); });
}

// Its client has a session, and a server that answers by the protocol.
struct ByTheBook {
    ByTheBook() {
        Http::Answer([this](const HttpRequest& request, HttpReply& reply) {
            sent = request;
            reply = {.status = 200, .body = asked->reply};
            return true;
        });
    }
    ~ByTheBook() { Http::Answer({}); }

    template <class Request, class Ask> void Check(std::string_view name, Ask ask) {
        CAPTURE(name);
        const auto found = protocol.find(name);
        REQUIRE(found != protocol.end());
        asked = &found->second;
        client.AssignSession({.AuthToken = "T1"});
        Request request{};
        Fill(request, "");
        const auto answer = ask(request);
        for (; answer.IsRunning(); world.Frame(0.001f)) WaitForWorker();

        const bool isByKey = asked->request.ends_with(" key");
        const std::string address = sent.address.substr(client.BaseUri.size());
        CHECK(Text(sent.method, " ", address, isByKey ? " key" : "") == asked->request);
        CHECK(sent.body.value_or("") == asked->body);
        CHECK(sent.headers ==
              std::vector<std::pair<std::string, std::string>>{
                  {"Accept", "application/json"}, {"Authorization", isByKey ? "Basic c3J2LUtleV8xOg==" : "Bearer T1"}});
        REQUIRE(answer.Answer());
        const Node understood = Wire::Written(*answer.Answer());
        for (const Node& field : Wire::Parse(asked->reply).items) {
            REQUIRE(understood.Find(field.name));
            CHECK(ToJson(*understood.Find(field.name)) == ToJson(field));
        }
        const bool signsIn = asked->reply.find("refresh_token") != std::string::npos;
        CHECK((client.Session->AuthToken != "T1") == signsIn);
        protocol.erase(found);
    }

    World world;
    NakamaHttpClient client{"http", "server", 80, "srv-Key_1", nullptr, 15};
    std::map<std::string, Exchange, std::less<>> protocol = ReadProtocol();
    const Exchange* asked = nullptr;
    HttpRequest sent;
};
}

TEST_CASE_FIXTURE(ByTheBook, "every endpoint asks and understands what the server's protocol says") {
#define ENDPOINT(Name, method, path, query, authorisation, body, Request, Reply) \
    Check<NakamaHttp::Request>(#Name, [this](const auto& request) { return client.Name##Async(request); });
#include "api/Endpoints.h"
#undef ENDPOINT
    CHECK(protocol.empty());
}
