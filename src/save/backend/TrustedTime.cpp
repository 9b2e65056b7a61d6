#include "save/backend/TrustedTime.h"
#include "services/sdk/WebRequest.h"

constexpr int ServerRefreshInSec = 4 * 3600;
constexpr int64_t EarliestPlausible = 1577836800, LatestPlausible = 4102444800;  // the years 2020 and 2100

void TrustedTime::Describe(Description& clock) { clock.Fields<&TrustedTime::ServerEndpoint>(); }

void TrustedTime::OnWake() {
    _instance = this;
    ResetTime();
}

void TrustedTime::ResetTime() {
    if (!_instance) return;
    _instance->_isTrusted = false;
    _instance->_epochSecs = static_cast<int64_t>(Time::Utc()) - ServerRefreshInSec;
    _instance->_localSecs = ServerRefreshInSec;
}

void TrustedTime::OnFrame() {
    _localSecs += Time::Step();
    if (_localSecs < ServerRefreshInSec) return;
    _epochSecs += static_cast<int64_t>(std::exchange(_localSecs, 0));
    if (ServerEndpoint.empty()) return;
    Ostrel::Network::WebRequest::Get(ServerEndpoint, {this, [this](const HttpReply& reply) { OnReply(reply); }},
                                     {this, [](const HttpReply& reply) { OnError(reply.error); }});
}

void TrustedTime::OnReply(const HttpReply& reply) {
    const Mistakes mistakes;
    const Node response = ParseJson(reply.body, "time");
    int64_t seconds = 0;
    if (const Node* written = response.Find("epoch_seconds")) ParseNumber(written->text, seconds);
    if (!mistakes.all.empty() || seconds < EarliestPlausible || seconds > LatestPlausible)
        return OnError("The reply holds no plausible time.");
    _epochSecs = seconds;
    _isTrusted = true;
}

void TrustedTime::OnError(std::string_view reason) { Log::Error("ERROR in Trusted Time. ", reason); }

int64_t TrustedTime::Timestamp() {
    return _instance ? _instance->_epochSecs + static_cast<int64_t>(_instance->_localSecs) : 0;
}

std::string TrustedTime::ToString(int64_t timestamp, std::string_view format) {
    return Date::FromUnix(timestamp).Format(format);
}

std::string TrustedTime::GetRemainingTimeFormatted(int64_t futureTime, std::string_view format) {
    return ToString(std::max<int64_t>(0, futureTime - Timestamp()), format);
}

void TrustedTime::DEBUG_addTime(int64_t seconds) {
    if (!_instance) return;
    _instance->_isDebugUsed = true;
    _instance->_epochSecs += seconds;
}

void TrustedTime::DEBUG_resetTime() {
    ResetTime();
    if (_instance) _instance->_isDebugUsed = true;
}
