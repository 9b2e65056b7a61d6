#include "core/DeveloperCommand.h"
#include "core/TimeFetcher.h"
#include "save/backend/NakamaManager.h"
#include "save/backend/TrustedTime.h"
#include "save/backend/session/NakamaEnvironment.h"

static std::string TimeAddress() {
    const auto* settings = Content::Find<NakamaServerSettings>("save/Servers");
    const NakamaEnvironmentDefinition* environment = settings ? settings->GetCurrentEnvironment() : nullptr;
    return environment ? environment->TimeAddress() : "";
}

void RegisterBackend() {
    TimeFetcher::ServerAddress = TimeAddress;
    DeveloperCommand::Register({
        {"TrustedTime", "ResetToNow", TrustedTime::DEBUG_resetTime},
        {"TrustedTime", "AddOneDay", [] { TrustedTime::DEBUG_addHours(24); }},
        {"TrustedTime", "AddOneHour", [] { TrustedTime::DEBUG_addHours(1); }},
        {"TrustedTime", "MinusOneHour", [] { TrustedTime::DEBUG_addHours(-1); }},
    });
    Content::Register<NakamaManager>();
    Content::Register<NakamaServerSettings>();
    Content::Register<TrustedTime>();
}
