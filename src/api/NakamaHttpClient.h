#pragma once
#include "api/ApiResponseException.h"
#include "api/HttpRequestAdapter.h"
#include "api/UserSession.h"
#include "api/messages/Accounts.h"
#include "api/messages/Friends.h"
#include "api/messages/Leaderboards.h"
#include "api/messages/Service.h"
#include "api/messages/Storage.h"
#include "toolkit/Callback.h"

namespace NakamaHttp {

// The game server's API, for one address and one account. Each row of Endpoints.h gives it two operations:
//     const StorageObjects found = co_await client.ReadStorageObjectsAsync(request);  // throws what went wrong
//     client.ReadStorageObjects(request, success, apiFail, genericFail);              // calls one of the three
// A request without fields may be left out. Only sending and parsing happen on other threads; the client, its session
// and all callbacks stay on the main one. Nothing is retried or logged, and what is under way ends with the client.
class NakamaHttpClient : public Tracked {
public:
    template <class Reply> using Success = Callback<const Reply&>;
    using ApiFail = Callback<const Nakama::ApiResponseException&>;
    using GenericFail = Callback<const std::exception&>;

    NakamaHttpClient(std::string_view scheme, std::string_view host, int port, std::string serverKey,
                     Nakama::INakamaCallbacks* callbacks, int timeout);

#define ENDPOINT(Name, method, path, query, authorisation, body, Request, Reply)                                      \
    Task<NakamaHttp::Reply> Name##Async(NakamaHttp::Request req);                                                     \
    void Name(NakamaHttp::Request req, Success<NakamaHttp::Reply> success, ApiFail apiFail, GenericFail genericFail); \
    template <class None = NakamaHttp::Request>                                                                       \
        requires std::is_empty_v<None>                                                                                \
    auto Name##Async() {                                                                                              \
        return Name##Async(None{});                                                                                   \
    }                                                                                                                 \
    template <class None = NakamaHttp::Request>                                                                       \
        requires std::is_empty_v<None>                                                                                \
    void Name(Success<NakamaHttp::Reply> success, ApiFail apiFail, GenericFail genericFail) {                         \
        Name(None{}, success, apiFail, genericFail);                                                                  \
    }
#include "api/Endpoints.h"
#undef ENDPOINT

    void AssignSession(Nakama::UserSession session) { Session = std::move(session); }
    Nakama::HttpRequestAdapter& HttpAdapter() { return _httpRequestAdapter; }
    std::string GetCookieString() const { return _httpRequestAdapter.CookieString(";"); }
    static std::string ParseForUrl(std::string_view text);  // escaped as URI data

    const std::string BaseUri;
    int Timeout;                                 // seconds
    std::optional<Nakama::UserSession> Session;  // a failed sign-in leaves it as it is

private:
    struct Endpoint;
    Task<std::string> Send(Endpoint endpoint, Node request);
    template <class Reply> Task<Reply> Ask(Endpoint endpoint, Node request);
    template <class Reply>
    Routine Report(Task<Reply> asked, Success<Reply> success, ApiFail apiFail, GenericFail genericFail);

    std::string _serverKey;
    Nakama::HttpRequestAdapter _httpRequestAdapter;
};

}
