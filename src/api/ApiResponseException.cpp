/*
 * Turns a refusal by the server into an exception and into text for people. FromReply parses the
 * reply's body and lifts the message, the gRPC code and the details out of it. ToString puts the
 * message and both codes on one line, with the HTTP status looked up by HttpStatusName.
 */
#include "api/ApiResponseException.h"
#include "api/Wire.h"

namespace Nakama {

ApiResponseException ApiResponseException::FromReply(int httpStatusCode, std::string_view body) {
    const Node reply = NakamaHttp::Wire::Parse(body);
    const Node* message = reply.Find("message");
    int code = 0;
    // Without a code in the reply this stays 0, which is OK, and IsUnAuthenticated then rests on
    // the HTTP status alone.
    if (const Node* written = reply.Find("code")) NakamaHttp::Wire::Read(code, *written);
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
    static const std::vector<std::string_view> names =
        Split("400 BadRequest 401 Unauthorized 402 PaymentRequired 403 Forbidden 404 NotFound 405 MethodNotAllowed "
              "406 NotAcceptable 408 RequestTimeout 409 Conflict 410 Gone 411 LengthRequired 412 PreconditionFailed "
              "413 RequestEntityTooLarge 414 RequestUriTooLong 415 UnsupportedMediaType 417 ExpectationFailed "
              "422 UnprocessableEntity 429 TooManyRequests 500 InternalServerError 501 NotImplemented 502 BadGateway "
              "503 ServiceUnavailable 504 GatewayTimeout",
              ' ');
    // Numbers and names alternate in the list, so the entry after a match is its name: 404 gives
    // "NotFound", while 418 isn't listed and gives "418".
    const auto number = std::ranges::find(names, Text(status));
    return number == names.end() ? Text(status) : std::string(number[1]);
}

}
