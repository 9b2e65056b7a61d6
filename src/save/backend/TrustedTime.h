#pragma once
#include "base/Date.h"
#include "scene/SceneObject.h"

struct HttpReply;

// The backend's own clock, in Unix seconds: set from the server, and moved on by game time in between. It tells when a
// session or a token ends; the game's days go by TimeFetcher. Without this component it stands at 0.
class TrustedTime : public Component {
public:
    static void Describe(Description& clock);

    static int64_t Timestamp();
    static int64_t TimestampFromNow(int64_t seconds) { return Timestamp() + seconds; }
    static bool IsExpired(int64_t futureTimestamp) { return futureTimestamp < Timestamp(); }
    static std::string ToString(int64_t timestamp, std::string_view format);
    static std::string GetRemainingTimeFormatted(int64_t futureTime, std::string_view format);

    static bool Trusted() { return _instance && _instance->_isTrusted; }
    static void ResetTime();  // to the device's, and asks again

    // The next fetch takes a shift away.
    static void DEBUG_addTime(int64_t seconds);
    static void DEBUG_addHours(int hours) { DEBUG_addTime(hours * int64_t{3600}); }
    static void DEBUG_resetTime();
    static bool DebugUsed() { return _instance && _instance->_isDebugUsed; }

    std::string ServerEndpoint;  // none: nobody is asked

private:
    void OnWake() override;
    void OnFrame() override;
    void OnReply(const HttpReply& reply);
    static void OnError(std::string_view reason);

    static inline Ref<TrustedTime> _instance;
    int64_t _epochSecs = 0;
    double _localSecs = 0;  // counted since
    bool _isTrusted = false, _isDebugUsed = false;
};
