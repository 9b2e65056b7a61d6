/*
 * Passes on a message whose level is within CurrentLogLevel, to CustomLogger if there is one and
 * else to the game's log: at Warning, errors and warnings pass and debug lines don't.
 */
#include "services/sdk/adnetwork/ZelmLogger.h"

namespace Ostrel::Zelm {

void ZelmLogger::Log(const std::string& message, LogLevel level) {
    constexpr const char* Tag = "[ZelmSdk]";
    if (level == LogLevel::None || CurrentLogLevel < level) return;
    // Read once, so that the pointer tested is the one called, even if another thread changes it
    // meanwhile.
    if (ICustomLogger* sink = CustomLogger) sink->Log(Tag, message, level);
    else if (level == LogLevel::Error) ::Log::Error(Tag, " ", message);
    else if (level == LogLevel::Warning) ::Log::Warning(Tag, " ", message);
    else ::Log::Info(Tag, " ", message);
}

}
