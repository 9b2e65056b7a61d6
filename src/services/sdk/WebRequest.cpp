#include "services/sdk/WebRequest.h"

static HttpRequest WithJson(std::string method, std::string url, std::string content) {
    return {.method = std::move(method),
            .address = std::move(url),
            .headers = {{"Content-Type", "application/json"}},
            .body = std::move(content)};
}

namespace Ostrel::Network {

void WebRequest::Get(std::string url, Handler onSuccess, Handler onError) {
    SendAndCache({.address = std::move(url)}, onSuccess, onError);
}
void WebRequest::Put(std::string url, std::string content, Handler onSuccess, Handler onError) {
    SendAndCache(WithJson("PUT", std::move(url), std::move(content)), onSuccess, onError);
}
void WebRequest::Post(std::string url, std::string content, Handler onSuccess, Handler onError) {
    SendAndCache(WithJson("POST", std::move(url), std::move(content)), onSuccess, onError);
}

Routine WebRequest::SendAndCache(HttpRequest request, Handler onSuccess, Handler onError) {
    const HttpReply reply = co_await SendAndCacheAsync(request);
    if (!HadErrors(reply)) co_return onSuccess(reply);
    Log::Error("vesper web request with url : ", request.address, " ", reply.status, "\nFailed with message : \n",
               reply.error.empty() ? Text("HTTP ", reply.status) : reply.error);
    onError(reply);
}

Task<HttpReply> WebRequest::GetAsync(std::string url) { return SendAndCacheAsync({.address = std::move(url)}); }
Task<HttpReply> WebRequest::PutAsync(std::string url, std::string content) {
    return SendAndCacheAsync(WithJson("PUT", std::move(url), std::move(content)));
}
Task<HttpReply> WebRequest::PostAsync(std::string url, std::string content) {
    return SendAndCacheAsync(WithJson("POST", std::move(url), std::move(content)));
}

Task<HttpReply> WebRequest::SendAndCacheAsync(HttpRequest request) {
    const auto isPlain = [](unsigned char next) { return std::isalnum(next) || next == ' '; };
    const std::string& value = requestHeader.second;
    if (!value.empty() && std::ranges::all_of(value, isPlain)) request.headers.push_back(requestHeader);
    return Http::Send(std::move(request));
}

}
