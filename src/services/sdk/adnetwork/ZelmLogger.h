#pragma once
#include <atomic>

namespace Ostrel::Zelm {

// The ad network's own lines in the log. Any thread may write.
struct ZelmLogger {
    enum class LogLevel { None, Error, Warning, Debug };
    struct ICustomLogger {
        virtual ~ICustomLogger() = default;
        virtual void Log(std::string_view tag, const std::string& message, LogLevel level) = 0;
    };

    static void Log(const std::string& message, LogLevel level);
    static void LogError(const std::string& message) { Log(message, LogLevel::Error); }
    static void LogWarning(const std::string& message) { Log(message, LogLevel::Warning); }
    static void LogDebug(const std::string& message) { Log(message, LogLevel::Debug); }

    static inline std::atomic<LogLevel> CurrentLogLevel = LogLevel::Debug;
    static inline std::atomic<ICustomLogger*> CustomLogger = nullptr;  // takes the place of the game's log
};

}
