#pragma once
#include "assets/Content.h"
#include "save/backend/NakamaLog.h"

enum class NakamaEnvironmentType { Local, Dev, Staging, Prod };

std::string_view ToStringSuffix(NakamaEnvironmentType type);  // for a title or a version: " (QA)"

// One server of the game.
struct NakamaEnvironmentDefinition {
    static void Describe(Description& environment);
    bool IsSafe() const;  // keys and tokens travel in the clear only to a Local one
    std::string Address() const { return Text(scheme, "://", host, ":", port); }
    std::string TimeAddress() const { return Address() + "/v2/server_time"; }

    NakamaEnvironmentType type = NakamaEnvironmentType::Prod;
    std::string scheme = "https", host;
    int port = 443;
    std::string serverKey;
};

// Which servers there are. With none the game asks nobody, and has no accounts.
class NakamaServerSettings : public Asset {
public:
    static constexpr const char* File = "save/Servers.json";

    static void Describe(Description& settings);
    // Prod, unless another is forced or a developer's build prefers one. Logs why there is none.
    const NakamaEnvironmentDefinition* GetCurrentEnvironment() const;

    std::vector<NakamaEnvironmentDefinition> environments;
    std::optional<NakamaEnvironmentType> customEnv;
    NakamaLog::LogLevel logLevel = NakamaLog::LogLevel::Warning;

private:
    const NakamaEnvironmentDefinition* GetEnvironment(NakamaEnvironmentType type) const;
};

// What a link in one of the server's e-mails says: "...?key=K&environment=prod&variant=V".
struct DeepLinkHelper {
    struct Link {
        std::string verificationKey, variant;
        NakamaEnvironmentType environment;
    };
    static std::optional<Link> TryParseUrl(std::string_view url);
};
