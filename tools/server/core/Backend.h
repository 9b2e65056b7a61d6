#pragma once
#include "api/messages/Accounts.h"
#include "api/messages/Leaderboards.h"
#include "api/messages/Storage.h"

struct ServerRequest {
    std::string method, target;  // the path and the query, as they were sent
    std::map<std::string, std::string> headers;
    std::string body;

    std::string Path() const { return target.substr(0, target.find('?')); }
    std::string Header(const std::string& name) const { return headers.contains(name) ? headers.at(name) : ""; }
};

struct ServerReply {
    int status = 200;
    std::string body = "{}";
};

// What a game server does, as far as the game depends on it. It keeps everything in memory, and believes every token of
// Apple or Google.
class Backend {
public:
    struct Stored {
        std::string value, version;
        double time = 0;
    };
    struct Player {
        std::map<std::pair<std::string, std::string>, Stored> storage;  // by collection and key
        std::map<std::string, int> scores;                              // by leaderboard
        std::string displayName;
    };

    ServerReply Answer(const ServerRequest& request);
    std::string Write(const std::string& user, const std::string& collection, const std::string& key,
                      std::string value);
    void RevokeTokens() { _sessions.clear(); }
    double Now() const;

    std::string serverKey;
    std::optional<double> clock;  // Unix seconds; none: this machine's
    int tokenSeconds = 3600;
    bool isEmptyVersionAlways = false;      // otherwise a write without a version holds only if there is no object yet
    std::map<std::string, Player> players;  // by user id

private:
    struct Call;
    struct Identity {
        std::string user, password;
    };
    struct Ticket {
        std::string user;
        double expiry;
    };

    Node Route(Call& call);
    std::string UserOf(const std::string& token) const;
    NakamaHttp::Account AccountOf(const std::string& user) const;
    NakamaHttp::PlayerData ProfileOf(const std::string& user) const;

    Node Authenticate(const Call& call);
    Node Link(const Call& call);
    Node Unlink(const Call& call);
    Node GetAccount(const Call& call);
    Node DeleteAccount(const Call& call);
    Node MergeAccount(const Call& call);
    Node ReadStorage(const Call& call);
    Node WriteStorage(const Call& call);
    Node DeleteStorage(const Call& call);
    Node WriteRecord(const Call& call);
    Node ListRecords(const Call& call);
    Node GetProfile(const Call& call);
    Node UpdateProfile(const Call& call);
    Node GetTime(const Call& call);

    std::map<std::string, Identity> _identities;  // by "email:ada@example.org", "device:..."
    std::map<std::string, Ticket> _sessions;      // by token
    int _writes = 0;
};
