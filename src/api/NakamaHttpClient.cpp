/*
 * Turns the rows of Endpoints.h into the client's operations. An Async method writes its request
 * into a Node and hands it to Ask; Send builds the address, authorisation and body from it and
 * passes them to the adapter, and Ask parses the answer. The callback form starts the same task
 * and lets Report await it. Session links the calls: a sign-in sets it, and Bearer endpoints need
 * it.
 */
#include "api/NakamaHttpClient.h"
#include "api/Wire.h"
#include "base/Base64.h"
#include "scene/Background.h"

namespace NakamaHttp {

// One row as data. The macro at the end fills the fields by position, so their order matters, and
// the enumerators must be spelled like the words in the rows.
struct NakamaHttpClient::Endpoint {
    enum Authorisation { ServerKey, Bearer };
    enum Body { None, Whole, Account };

    std::string Path(const Node& request) const;
    std::string Query(const Node& request) const;
    std::optional<std::string> Content(const Node& request) const;

    std::string_view method, path, query;
    Authorisation authorisation;
    Body body;
};

std::string NakamaHttpClient::Endpoint::Path(const Node& request) const {
    std::string filled;
    // The leading slash is cut off first, so that the split doesn't begin with an empty part.
    for (const std::string_view part : Split(path.substr(1), '/')) {
        filled += '/';
        if (!part.starts_with('{')) {
            filled += part;
            continue;
        }
        // These three would name another endpoint.
        const Node* value = request.Find(part.substr(1, part.size() - 2));
        // Escaping wouldn't catch the dots, which ParseForUrl leaves as they are. A slash inside a
        // value does no harm, as it becomes %2F.
        if (!value || value->text.empty() || value->text == "." || value->text == "..")
            throw std::invalid_argument(Text("the request has no usable value for ", part));
        filled += ParseForUrl(value->text);
    }
    return filled;
}

std::string NakamaHttpClient::Endpoint::Query(const Node& request) const {
    std::string pairs;
    for (const std::string_view key : Split(query, ' ')) {
        const Node* value = request.Find(key);
        if (!value) continue;
        // A list repeats its key: a limit of 10 and two owner_ids, a and b, give
        // "?limit=10&owner_ids=a&owner_ids=b&". Keys that the request lacks are left out.
        if (value->IsValue()) pairs += Text(key, "=", ParseForUrl(value->text), "&");
        for (const Node& item : value->items) pairs += Text(key, "=", ParseForUrl(item.text), "&");
    }
    return pairs.empty() ? "" : "?" + pairs;
}

std::optional<std::string> NakamaHttpClient::Endpoint::Content(const Node& request) const {
    if (body == None) return std::nullopt;
    // Account sends that one field as the body; other fields, such as create, travel in the query.
    // Without an account the body is the JSON text null, which differs from having no body.
    const Node* content = body == Account ? request.Find("account") : &request;
    return content ? ToJson(*content) : "null";
}

NakamaHttpClient::NakamaHttpClient(std::string_view scheme, std::string_view host, int port, std::string serverKey,
                                   Nakama::INakamaCallbacks* callbacks, int timeout)
    : BaseUri(Text(scheme, "://", host, ":", port)),
      Timeout(timeout),
      _serverKey(std::move(serverKey)),
      _httpRequestAdapter(callbacks, {}) {
    // Stands in until someone sets another logger, so nothing is logged by default.
    _httpRequestAdapter.Logger = &Nakama::NullLogger::Instance();
}

std::string NakamaHttpClient::ParseForUrl(std::string_view text) {
    constexpr std::string_view unreserved = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string escaped;
    for (const char next : text) {
        // Works byte by byte: a space, 0x20, becomes "%20". The mask with 15 also keeps the index
        // within 0 to 15 where char is signed and the shift yields a negative number.
        if (unreserved.find(next) != std::string_view::npos) escaped += next;
        else escaped += Text('%', digits[next >> 4 & 15], digits[next & 15]);
    }
    return escaped;
}

Task<std::string> NakamaHttpClient::Send(Endpoint endpoint, Node request) {
    const bool isByKey = endpoint.authorisation == Endpoint::ServerKey;
    // Must come before the token is read, since Session may be empty.
    if (!isByKey && !Session) throw std::logic_error("the client has no session");
    // Basic authorisation encodes "user:password"; the server key is the user and the password is
    // empty.
    const std::string authorisation = isByKey ? "Basic " + ToBase64(_serverKey + ":") : "Bearer " + Session->AuthToken;
    co_return co_await _httpRequestAdapter.SendAsync(
        std::string(endpoint.method), BaseUri + endpoint.Path(request) + endpoint.Query(request),
        {{"Authorization", authorisation}}, endpoint.Content(request), Timeout);
}

template <class Reply>
Task<Reply> NakamaHttpClient::Ask(Endpoint endpoint, Node request) {
    const std::string text = co_await Send(endpoint, std::move(request));
    // The lambda holds its own copy of the text, so the other thread shares nothing with this
    // coroutine.
    Reply reply = co_await InBackground([text] { return Wire::ReadAs<Reply>(Wire::Parse(text)); });
    if constexpr (std::same_as<Reply, NakamaHttp::Session>) {
        auto session =
            Nakama::UserSession::Restore(reply.Token.value_or(""), reply.RefreshToken.value_or(""), reply.Created);
        // Thrown before the assignment, so a sign-in without usable tokens leaves the former
        // session in place.
        if (!session) throw std::runtime_error("the reply holds no session");
        Session = std::move(session);
    }
    co_return reply;
}

template <class Reply>
Routine NakamaHttpClient::Report(Task<Reply> asked, Success<Reply> success, ApiFail apiFail, GenericFail genericFail) {
    std::optional<Reply> reply;
    // A task can be finished already, for instance when Send throws because there is no session.
    if (!asked.IsRunning()) co_await NextFrame();  // the caller hears of it after the call, never within
    try {
        // The refusal has to be caught first, as it is a std::exception too. After either catch
        // reply is still empty, so success isn't called as well.
        reply = co_await asked;
    } catch (const Nakama::ApiResponseException& refusal) {
        apiFail(refusal);
    } catch (const std::exception& failure) {
        genericFail(failure);
    }
    if (reply) success(*reply);  // what it throws is no failure of the request
}

// Each row becomes two definitions: Echo gives EchoAsync, which returns a task, and Echo, which
// reports to callbacks. The request is written into a Node before Ask starts, so the task doesn't
// depend on req. Ask and Report can be defined in this file because they are private templates
// used by these rows alone.
#define ENDPOINT(Name, method, path, query, authorisation, body, Request, Reply)                              \
    Task<NakamaHttp::Reply> NakamaHttpClient::Name##Async(NakamaHttp::Request req) {                          \
        return Ask<NakamaHttp::Reply>({method, path, query, Endpoint::authorisation, Endpoint::body},         \
                                      Wire::Written(req));                                                    \
    }                                                                                                         \
    void NakamaHttpClient::Name(NakamaHttp::Request req, Success<NakamaHttp::Reply> success, ApiFail apiFail, \
                                GenericFail genericFail) {                                                    \
        Report(Name##Async(std::move(req)), success, apiFail, genericFail);                                   \
    }
#include "api/Endpoints.h"
#undef ENDPOINT

}
