#pragma once
#include "base/Dictionary.h"
#include <stdexcept>

namespace Nakama {

enum class GrpcStatusCode {
    OK,
    CANCELLED,
    UNKNOWN,
    INVALID_ARGUMENT,
    DEADLINE_EXCEEDED,
    NOT_FOUND,
    ALREADY_EXISTS,
    PERMISSION_DENIED,
    RESOURCE_EXHAUSTED,
    FAILED_PRECONDITION,
    ABORTED,
    OUT_OF_RANGE,
    UNIMPLEMENTED,
    INTERNAL,
    UNAVAILABLE,
    DATA_LOSS,
    UNAUTHENTICATED,
};

// The server has answered, and said no. Any other failure of a request means that nobody knows what became of it.
class ApiResponseException : public std::runtime_error {
public:
    ApiResponseException(int httpStatusCode, const std::string& content, Nakama::GrpcStatusCode grpcCode)
        : runtime_error(content), HttpStatusCode(httpStatusCode), GrpcStatusCode(grpcCode) {}
    static ApiResponseException FromReply(int httpStatusCode, std::string_view body);  // throws when it can't be read

    bool IsUnAuthenticated() const {
        return HttpStatusCode == 401 || GrpcStatusCode == GrpcStatusCode::UNAUTHENTICATED;
    }
    std::string ToString() const;

    int HttpStatusCode;
    Nakama::GrpcStatusCode GrpcStatusCode;
    Dictionary<std::string, Node> Data;  // the reply's details
};

// No reply came within the time-out.
struct CancellationException : std::runtime_error {
    using runtime_error::runtime_error;
};

std::string HttpStatusName(int status);  // "NotFound"; the number for one that is rare

}
