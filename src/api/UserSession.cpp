#include "api/UserSession.h"
#include "base/Base64.h"

namespace Nakama {

Node ClaimsOf(std::string_view token) {
    const auto isAllowed = [](char next) { return next > ' ' && next <= '~'; };  // it will stand in a header
    const std::vector<std::string_view> parts = Split(token, '.');
    if (parts.size() < 2 || !std::ranges::all_of(token, isAllowed)) return {};

    std::string payload(parts[1]);
    std::ranges::replace(payload, '-', '+');
    std::ranges::replace(payload, '_', '/');
    payload.resize((payload.size() + 3) / 4 * 4, '=');
    const Mistakes mistakes;
    Node claims = ParseJson(FromBase64(payload), "token");
    return mistakes.all.empty() && claims.kind == Node::Kind::Record ? claims : Node{};
}

std::optional<UserSession> UserSession::Restore(std::string authToken, std::string refreshToken, bool created) {
    const Node claims = ClaimsOf(authToken);
    const Node* user = claims.Find("uid");
    const Node* expiry = claims.Find("exp");
    int64_t expireTime = 0;
    if (!user || user->text.empty() || !expiry || !ParseNumber(expiry->text, expireTime)) return std::nullopt;
    return UserSession{std::move(authToken), std::move(refreshToken), user->text, expireTime, created};
}

bool UserSession::IsExpired() const { return static_cast<double>(ExpireTime) < Time::Utc(); }

}
