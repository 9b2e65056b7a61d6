/*
 * Sends one request and sorts what comes back: a success returns its text, while a time-out, a
 * missing reply and a refusal each throw an error of their own. Cookies that replies set are
 * gathered in CookieContainer and join the headers of later requests.
 */
#include "api/HttpRequestAdapter.h"
#include "api/ApiResponseException.h"
#include <zlib.h>

constexpr size_t MostReplyBytes = 1 << 20;

static std::string Gzipped(std::string bytes) {
    constexpr int WithGzipHeader = 16, MemoryLevel = 8;
    z_stream stream{};
    // The 16 added to the window bits makes zlib write a gzip header and trailer instead of its
    // own, to match the Content-Encoding sent.
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + WithGzipHeader, MemoryLevel,
                 Z_DEFAULT_STRATEGY);
    // With room for the worst case, a single deflate call with Z_FINISH can take the whole body.
    // The bound depends on the stream's settings, so it is asked for after deflateInit2.
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

namespace Nakama {

NullLogger& NullLogger::Instance() {
    static NullLogger logger;
    return logger;
}

Task<std::string> HttpRequestAdapter::SendAsync(std::string method, std::string uri, Headers headers,
                                                std::optional<std::string> body, int timeout) {
    headers.insert(headers.begin(), {"Accept", "application/json"});
    if (!CookieContainer.IsEmpty()) headers.emplace_back("Cookie", CookieString("; "));
    if (_gzip.compression && body && (method == "POST" || method == "PUT")) {
        headers.emplace_back("Content-Encoding", "gzip");
        body = Gzipped(std::move(*body));
    }

    // Logged before the send, as method and uri are moved away there.
    if (Logger) Logger->InfoFormat(Text("Send: method='", method, "', uri='", uri, "'"));
    const HttpReply reply = co_await Http::Send({.method = std::move(method),
                                                 .address = std::move(uri),
                                                 .headers = std::move(headers),
                                                 .body = std::move(body),
                                                 .seconds = static_cast<float>(timeout),
                                                 .mostBytes = MostReplyBytes,
                                                 .acceptsGzip = _gzip.decompression});
    // Tested before the status, so that a time-out isn't taken for an unreachable server.
    if (reply.isTimeOut) throw CancellationException(reply.error);
    if (reply.status == 0) throw std::runtime_error(reply.error);
    if (Logger) Logger->InfoFormat(Text("Received: status=", reply.status));
    // Done before the status is judged, so the cookies of a refusal are kept too.
    KeepCookies(reply);
    if (reply.IsSuccess()) co_return reply.body;

    const ApiResponseException refusal = ApiResponseException::FromReply(reply.status, reply.body);
    // The owner is told first, but the caller still gets the exception. If FromReply can't read
    // the body, its error leaves from there and ReAuthenticate isn't called.
    if (refusal.IsUnAuthenticated() && _callbacks) _callbacks->ReAuthenticate();
    throw refusal;
}

void HttpRequestAdapter::KeepCookies(const HttpReply& reply) {
    for (const std::string& cookie : reply.cookies) {
        // Attributes after the first semicolon are dropped: "id=a=b; Path=/" is kept as "id" with
        // the value "a=b", split at the first equals sign. A cookie without one is skipped.
        const std::string pair = cookie.substr(0, cookie.find(';'));
        if (const size_t middle = pair.find('='); middle != std::string::npos)
            CookieContainer[pair.substr(0, middle)] = pair.substr(middle + 1);
    }
}

std::string HttpRequestAdapter::CookieString(std::string_view separator) const {
    std::string all;
    for (const auto& [name, value] : CookieContainer) all += Text(all.empty() ? "" : separator, name, "=", value);
    return all;
}

}
