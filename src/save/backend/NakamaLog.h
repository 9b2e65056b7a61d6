#pragma once

// The backend's lines in the log. None of them shows a token, a password or the device's id.
struct NakamaLog {
    enum class LogLevel { Info, Warning, Error, None };

    template <class... Parts> static void LogInfo(const Parts&... parts) {
        if (level <= LogLevel::Info) Log::Info("[Nakama] ", parts...);
    }
    template <class... Parts> static void LogWarning(const Parts&... parts) {
        if (level <= LogLevel::Warning) Log::Warning("[Nakama] ", parts...);
    }
    template <class... Parts> static void LogError(const Parts&... parts) {
        if (level <= LogLevel::Error) Log::Error("[Nakama] ", parts...);
    }

    static inline LogLevel level = LogLevel::Info;  // every start sets it
};
