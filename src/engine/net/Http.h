#pragma once
#include "scene/Routine.h"

struct HttpRequest {
    std::string method = "GET";
    std::string address;                                       // as it is sent; nothing is escaped again
    std::vector<std::pair<std::string, std::string>> headers;  // no Content-Type unless it stands here
    std::optional<std::string> body;
    float seconds = 15;           // from connecting to the last byte; waiting for the others of its host is extra
    size_t mostBytes = 64 << 20;  // of the reply
    bool acceptsGzip = false;
    std::string toFile;  // in the data folder; removed again when it fails
};

struct HttpReply {
    int status = 0;  // 0: no server answered
    std::string body;
    std::string error;  // in words; empty when a server answered, whatever it said
    bool isTimeOut = false;
    std::vector<std::string> cookies;  // the values of its Set-Cookie headers
    bool IsSuccess() const { return status >= 200 && status < 300; }
};

// Asks a server, with TLS and its name checked. Redirects are followed for GET only and carry no credential elsewhere.
// The answer comes on the main thread, at most four at a time from one host.
struct Http {
    static Task<HttpReply> Send(HttpRequest request);
    static int UnderWay();  // requests that somebody waits for

    // Tests answer themselves, a frame later; false is a server that can't be reached. An empty script ends it.
    static void Answer(std::function<bool(const HttpRequest&, HttpReply&)> script);
    static inline std::string certificates;  // a file with those to trust, in place of the system's
};
