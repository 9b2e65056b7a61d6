#pragma once
#include "net/Http.h"
#include "toolkit/Callback.h"

namespace Ostrel::Network {

// The publisher's plain web requests. Each calls one of its two callbacks, or can be waited for; none takes longer than
// 15 s or is repeated. Bodies are JSON.
struct WebRequest {
    using Handler = Callback<const HttpReply&>;

    static void Get(std::string url, Handler onSuccess, Handler onError);
    static void Put(std::string url, std::string content, Handler onSuccess, Handler onError);
    static void Post(std::string url, std::string content, Handler onSuccess, Handler onError);
    static Routine SendAndCache(HttpRequest request, Handler onSuccess, Handler onError);  // logs a failure

    static Task<HttpReply> GetAsync(std::string url);
    static Task<HttpReply> PutAsync(std::string url, std::string content);
    static Task<HttpReply> PostAsync(std::string url, std::string content);
    static Task<HttpReply> SendAndCacheAsync(HttpRequest request);

    static bool HadErrors(const HttpReply& reply) { return !reply.IsSuccess(); }

    // A name and a value for all requests. It is sent only if the value is made of letters, digits and blanks.
    static inline std::pair<std::string, std::string> requestHeader;
};

}
