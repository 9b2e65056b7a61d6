#pragma once
#include "base/Dictionary.h"
#include "net/Http.h"

namespace Nakama {

// Whoever keeps a client signed in.
class INakamaCallbacks {
public:
    virtual void ReAuthenticate() = 0;  // a reply has said that the caller isn't; told on the main thread

protected:
    ~INakamaCallbacks() = default;
};

class ILogger {
public:
    virtual void DebugFormat(const std::string& line) = 0;
    virtual void ErrorFormat(const std::string& line) = 0;
    virtual void InfoFormat(const std::string& line) = 0;
    virtual void WarnFormat(const std::string& line) = 0;

protected:
    ~ILogger() = default;
};

struct NullLogger final : ILogger {
    static NullLogger& Instance();
    void DebugFormat(const std::string&) override {}
    void ErrorFormat(const std::string&) override {}
    void InfoFormat(const std::string&) override {}
    void WarnFormat(const std::string&) override {}
};

// The sender under the game server's client: one call is one request, which is never repeated.
class HttpRequestAdapter : public Tracked {
public:
    using Headers = std::vector<std::pair<std::string, std::string>>;
    struct Gzip {
        bool decompression = false, compression = false;  // of replies, of bodies
    };

    HttpRequestAdapter(INakamaCallbacks* callbacks, Gzip gzip) : _callbacks(callbacks), _gzip(gzip) {}

    // Answers the text of a success. Throws ApiResponseException for any other status, CancellationException after the
    // time-out in seconds, and a plain error when the server can't be reached.
    Task<std::string> SendAsync(std::string method, std::string uri, Headers headers, std::optional<std::string> body,
                                int timeout);
    std::string CookieString(std::string_view separator) const;

    ILogger* Logger = nullptr;
    Dictionary<std::string, std::string> CookieContainer;  // what replies have set goes back with later requests

private:
    void KeepCookies(const HttpReply& reply);

    INakamaCallbacks* _callbacks;  // may be none
    Gzip _gzip;
};

}
