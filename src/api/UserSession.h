#pragma once
#include "base/Node.h"

namespace Nakama {

// The claims of a JSON Web Token, unchecked: its signature is the server's business. Nothing when it is no such token.
Node ClaimsOf(std::string_view token);

// What a sign-in gives: the token that authorises requests, and what it says of itself.
struct UserSession {
    static std::optional<UserSession> Restore(std::string authToken, std::string refreshToken = {},
                                              bool created = false);
    bool IsExpired() const;  // by the device's clock

    std::string AuthToken, RefreshToken, UserId;
    int64_t ExpireTime = 0;  // Unix seconds
    bool Created = false;    // the account is new
};

}
