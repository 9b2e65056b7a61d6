#include "api/ApiResponseException.h"

namespace Nakama {

ApiResponseException ApiResponseException::FromReply(int httpStatusCode, std::string_view body) {
    const Mistakes mistakes;
    Node reply = ParseJson(body, "reply");
    if (!mistakes.all.empty()) reply = {};

    const Node* message = reply.Find("message");
    int code = 0;
    if (const Node* written = reply.Find("code")) ParseNumber(written->text, code);
    ApiResponseException refusal(httpStatusCode, message ? message->text : "", static_cast<enum GrpcStatusCode>(code));

    const Node* error = reply.Find("error");
    if (error && error->kind == Node::Kind::Text) refusal.Data["error"] = *error;
    if (error && error->kind == Node::Kind::Record)
        for (const Node& detail : error->items) refusal.Data[detail.name] = detail;
    return refusal;
}

std::string ApiResponseException::ToString() const {
    return Text("ApiResponseException(HttpStatusCode=", HttpStatusName(HttpStatusCode), ", Message='", what(),
                "', GrpcStatusCode=", Printed(GrpcStatusCode), ")");
}

std::string HttpStatusName(int status) {
    constexpr std::pair<int, const char*> names[] = {
        {400, "BadRequest"},          {401, "Unauthorized"},   {403, "Forbidden"},  {404, "NotFound"},
        {405, "MethodNotAllowed"},    {408, "RequestTimeout"}, {409, "Conflict"},   {429, "TooManyRequests"},
        {500, "InternalServerError"}, {501, "NotImplemented"}, {502, "BadGateway"}, {503, "ServiceUnavailable"},
        {504, "GatewayTimeout"},
    };
    for (const auto& [number, name] : names)
        if (number == status) return name;
    return Text(status);
}

}
