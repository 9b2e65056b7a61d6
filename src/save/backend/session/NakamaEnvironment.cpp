#include "save/backend/session/NakamaEnvironment.h"
#include "platform/Device.h"
#include "store/Preferences.h"

using Type = NakamaEnvironmentType;

std::string_view ToStringSuffix(Type type) {
    return type == Type::Prod ? "" : type == Type::Staging ? " (QA)" : " (Dev)";
}

void NakamaEnvironmentDefinition::Describe(Description& environment) {
    using Self = NakamaEnvironmentDefinition;
    environment.Fields<&Self::type, &Self::scheme, &Self::host, &Self::port, &Self::serverKey>();
}

bool NakamaEnvironmentDefinition::IsSafe() const {
    return scheme == "https" || (scheme == "http" && type == Type::Local);
}

void NakamaServerSettings::Describe(Description& settings) {
    using Self = NakamaServerSettings;
    settings.Fields<&Self::environments, &Self::customEnv, &Self::logLevel>();
}

const NakamaEnvironmentDefinition* NakamaServerSettings::GetEnvironment(Type type) const {
    const auto found = std::ranges::find(environments, type, &NakamaEnvironmentDefinition::type);
    return found == environments.end() ? nullptr : &*found;
}

const NakamaEnvironmentDefinition* NakamaServerSettings::GetCurrentEnvironment() const {
    if (environments.empty()) return nullptr;
    if (!customEnv && !GetEnvironment(Type::Prod))
        NakamaLog::LogError("No production server defined. Your mobile build Will Not Work unless one exists (define "
                            "it in the Nakama environment).");

    const auto preferred = static_cast<Type>(Preferences::GetInt("Environment", static_cast<int>(Type::Dev)));
    const Type type = customEnv.value_or(Device::IsDeveloperBuild() ? preferred : Type::Prod);
    const NakamaEnvironmentDefinition* environment = GetEnvironment(type);
    if (environment && environment->IsSafe()) return environment;
    if (environment) NakamaLog::LogError("The ", Printed(type), " environment is refused: it doesn't use https.");
    else NakamaLog::LogError("No environment found for the type of ", Printed(type));
    return nullptr;
}

std::optional<DeepLinkHelper::Link> DeepLinkHelper::TryParseUrl(std::string_view url) {
    const std::vector<std::string_view> parts = Split(url, '?');
    if (parts.size() < 2) return std::nullopt;
    std::string key, variant, environment;
    for (const std::string_view pair : Split(parts[1], '&')) {
        const std::vector<std::string_view> sides = Split(pair, '=');
        if (sides.size() < 2) return std::nullopt;
        if (pair.starts_with("key")) key = sides[1];
        else if (pair.starts_with("environment")) environment = sides[1];
        else if (pair.starts_with("variant")) variant = sides[1];
    }
    for (const Type type : {Type::Local, Type::Dev, Type::Staging, Type::Prod})
        if (!key.empty() && LowerCase(Printed(type)) == LowerCase(environment)) return Link{key, variant, type};
    return std::nullopt;
}
