/*
 * Answers the game's HTTP requests from accounts, storage and scores held in memory. Answer hands
 * each request to Route, which finds the handler in a table, checks the key or token it needs and
 * fills in a Call. Handlers return a Node or throw a Refusal, and Answer makes the reply from
 * either. Identities lead to users, and so do the tokens that Authenticate gives out; what a user
 * owns is in players. A client therefore authenticates before it uses a route that wants a token.
 */
#include "Backend.h"
#include "api/ApiResponseException.h"
#include "api/Wire.h"
#include "api/messages/Service.h"
#include "base/Base64.h"
#include "base/Date.h"
#include "platform/Device.h"
#include <chrono>

using namespace NakamaHttp;
using Code = Nakama::GrpcStatusCode;
using Refusal = Nakama::ApiResponseException;
using Wire::Written;

// Both count bytes, not letters: a name of 24 plain letters fits, but only 12 that take two bytes
// each in UTF-8.
constexpr size_t ShortestPassword = 8, LongestName = 24;

static std::string Unescaped(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned char byte = 0;
        // "%41" becomes "A". A percent sign with fewer than two characters behind it, as in "%4"
        // at the end, is kept as it stands, which also keeps the reading below within the text.
        const bool isEscape = text[i] == '%' && i + 2 < text.size();
        if (isEscape) std::from_chars(text.data() + i + 1, text.data() + i + 3, byte, 16);
        plain += isEscape ? static_cast<char>(byte) : text[i];
        if (isEscape) i += 2;
    }
    return plain;
}

// What a handler gets to know of a request. Route fills in rest, and user where a token is needed,
// before it calls the handler. The request is only referred to, so a Call mustn't outlive Answer.
struct Backend::Call {
    template <class Message> Message Body() const { return Wire::ReadAs<Message>(Wire::Parse(request.body)); }

    // The text of a member at the top of the body, or nothing when it is absent. The body is
    // parsed anew for each call.
    std::string Field(std::string_view key) const {
        const Node body = Wire::Parse(request.body);
        return body.Find(key) ? body.Find(key)->text : "";
    }

    std::vector<std::string> Query(std::string_view key) const {
        std::vector<std::string> values;
        // Without a question mark find answers npos, and npos + 1 is 0: the whole target is then
        // searched instead of substr throwing.
        const std::string_view query = std::string_view(request.target).substr(request.target.find('?') + 1);
        for (const std::string_view pair : Split(query, '&'))
            if (pair.starts_with(Text(key, "="))) values.push_back(Unescaped(pair.substr(key.size() + 1)));
        return values;
    }

    // When the key comes more than once, later values replace earlier ones. Without the key the
    // default comes back.
    int Number(std::string_view key, int otherwise) const {
        for (const std::string& value : Query(key)) ParseNumber(value, otherwise);
        return otherwise;
    }

    std::string Provider() const { return rest[0] + ":"; }
    // Joins the provider from the path with whichever of the four fields the body has: "device"
    // and the id "x1" give "device:x1". Authenticate, Link and Unlink all look identities up by
    // this key, so they have to build it in the same way.
    std::string IdentityKey() const {
        const std::string name = Field("id") + Field("email") + Field("token") + Field("code");
        if (name.empty()) throw Refusal(400, "An identity is wanted.", Code::INVALID_ARGUMENT);
        return Provider() + name;
    }

    const ServerRequest& request;
    std::vector<std::string> rest;  // of the path, after what the route names
    std::string user;
};

// Seconds since 1970. A clock that has been set replaces the system's, and the expiry of tokens,
// the times in storage and the server time that clients ask for all follow it.
double Backend::Now() const {
    return clock.value_or(std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count());
}

ServerReply Backend::Answer(const ServerRequest& request) {
    // The status goes into the HTTP reply, the gRPC code into its body beside the message.
    const auto refuse = [](int status, const std::string& message, Code code) {
        return ServerReply{status,
                           Text(R"({"message":)", WriteJson(message), R"(,"code":)", static_cast<int>(code), "}")};
    };
    try {
        Call call{request};
        return {200, ToJson(Route(call))};
    } catch (const Refusal& refusal) {
        return refuse(refusal.HttpStatusCode, refusal.what(), refusal.GrpcStatusCode);
    } catch (const std::exception& error) {
        // Covers what handlers throw without meaning a refusal, such as value() on a field that
        // the request left out. The client gets a 400 and the server goes on.
        return refuse(400, error.what(), Code::INVALID_ARGUMENT);
    }
}

Node Backend::Route(Call& call) {
    enum Needs { Nothing, Key, Token };
    // A path that ends in a slash goes on.
    static constexpr struct {
        std::string_view line;
        Needs needs;
        Node (Backend::*answer)(const Call&);
    } routes[] = {
        {"POST /v2/account/authenticate/", Key, &Backend::Authenticate},
        {"POST /v2/account/link/", Token, &Backend::Link},
        {"POST /v2/account/unlink/", Token, &Backend::Unlink},
        {"GET /v2/account", Token, &Backend::GetAccount},
        {"POST /v2/account/delete", Token, &Backend::DeleteAccount},
        {"POST /v2/account/merge", Token, &Backend::MergeAccount},
        {"POST /v2/storage", Token, &Backend::ReadStorage},
        {"PUT /v2/storage", Token, &Backend::WriteStorage},
        {"PUT /v2/storage/delete", Token, &Backend::DeleteStorage},
        {"POST /v2/leaderboard/record/write", Token, &Backend::WriteRecord},
        {"GET /v2/leaderboard/player_data/", Token, &Backend::ListRecords},
        {"POST /v2/player_profile", Token, &Backend::GetProfile},
        {"POST /v2/player_profile/update", Token, &Backend::UpdateProfile},
        {"GET /v2/server_time", Nothing, &Backend::GetTime},
    };

    const std::string line = Text(call.request.method, " ", call.request.Path());
    const std::string authorisation = call.request.Header("Authorization");
    for (const auto& route : routes) {
        // A route that ends in a slash matches by its beginning, any other only as a whole. So
        // "GET /v2/account" doesn't catch longer paths, and the order of the table doesn't decide
        // between it and them.
        if (route.line.ends_with('/') ? !line.starts_with(route.line) : line != route.line) continue;
        // Split before unescaping, so that an escaped slash stays within its part. "POST
        // /v2/account/link/email" leaves "email" as the first part of rest.
        for (const std::string_view part : Split(std::string_view(line).substr(route.line.size()), '/'))
            call.rest.push_back(Unescaped(part));
        // Basic authorisation with the server key as the name and no password, hence the colon at
        // the end.
        if (route.needs == Key && authorisation != "Basic " + ToBase64(serverKey + ":"))
            throw Refusal(401, "The server key is wrong.", Code::UNAUTHENTICATED);
        // Another kind of header, or none, looks up an empty token. Authenticate never gives one
        // out, so UserOf refuses it with 401.
        if (route.needs == Token)
            call.user = UserOf(authorisation.starts_with("Bearer ") ? authorisation.substr(7) : "");
        return (this->*route.answer)(call);
    }
    throw Refusal(501, "This server doesn't do that.", Code::UNIMPLEMENTED);
}

// A token needs a session that hasn't expired and a player who still exists. The last check is
// what ends the tokens of deleted and merged accounts, since neither handler touches the sessions.
std::string Backend::UserOf(const std::string& token) const {
    const auto ticket = _sessions.find(token);
    if (ticket == _sessions.end() || ticket->second.expiry < Now() || !players.contains(ticket->second.user))
        throw Refusal(401, "The token is no good.", Code::UNAUTHENTICATED);
    return ticket->second.user;
}

// Base64 in its variant for URLs, without padding, as the parts of a JSON Web Token have it.
static std::string ForUrl(std::string_view json) {
    std::string encoded = ToBase64(json);
    std::ranges::replace(encoded, '+', '-');
    std::ranges::replace(encoded, '/', '_');
    std::erase(encoded, '=');
    return encoded;
}

// Signs in and, for an identity not seen before, creates the account, unless the query or the body
// says create=false.
Node Backend::Authenticate(const Call& call) {
    const std::string key = call.IdentityKey();
    const bool isNew = !_identities.contains(key);
    if (isNew && (call.Query("create") == std::vector<std::string>{"false"} || call.Field("create") == "false"))
        throw Refusal(404, "There is no such account.", Code::NOT_FOUND);
    // The password of the first sign-in is kept with the identity, and each later one has to bring
    // the same.
    if (isNew) _identities[key] = {Device::NewId(), call.Field("password")};
    const Identity& identity = _identities[key];
    if (identity.password != call.Field("password"))
        throw Refusal(401, "The password is wrong.", Code::UNAUTHENTICATED);

    // Does nothing for a player who is there already, so signing in again keeps storage, scores
    // and name.
    players.try_emplace(identity.user);
    // Cut to whole seconds once, so that the claim in the token and the session agree on the end.
    const auto expiry = static_cast<int64_t>(Now()) + tokenSeconds;
    const std::string claims = Text(R"({"uid":")", identity.user, R"(","exp":)", expiry, "}");
    // Shaped like a JSON Web Token so that a client can read user and expiry from it. The server
    // never reads the claims back: UserOf looks up the whole text. The new id at the end keeps two
    // tokens of the same user and second apart.
    const std::string token = Text(ForUrl(R"({"alg":"none"})"), ".", ForUrl(claims), ".", Device::NewId());
    _sessions[token] = {identity.user, static_cast<double>(expiry)};
    return Written(Session{.Created = isNew, .Token = token, .UserId = identity.user});
}

Node Backend::Link(const Call& call) {
    const std::string key = call.IdentityKey(), password = call.Field("password");
    // An identity that the caller already has passes, and linking it again replaces its password.
    if (_identities.contains(key) && _identities[key].user != call.user)
        throw Refusal(409, "That belongs to another account.", Code::ALREADY_EXISTS);
    if (call.Provider() == "email:" && (key.find('@') == std::string::npos || password.size() < ShortestPassword))
        throw Refusal(400, "The address is none, or the password is too short.", Code::INVALID_ARGUMENT);
    _identities[key] = {call.user, password};
    return Written(Empty{});
}

// Without a token it is whichever one the account has of that provider.
Node Backend::Unlink(const Call& call) {
    const bool isNamed = call.Provider() == "email:" || call.Provider() == "device:";
    // Only the caller's own identities count. For e-mail and device the request has to name the
    // very one, since an account can have several; for other providers the beginning of the key is
    // enough, and each one that fits goes.
    const auto isMeant = [&](const auto& identity) {
        return identity.second.user == call.user &&
               (isNamed ? identity.first == call.IdentityKey() : identity.first.starts_with(call.Provider()));
    };
    if (std::erase_if(_identities, isMeant) == 0) throw Refusal(403, "That isn't linked.", Code::PERMISSION_DENIED);
    return Written(Empty{});
}

Account Backend::AccountOf(const std::string& user) const {
    Account account{.User = User{.Id = user, .DisplayName = players.at(user).displayName}};
    for (const auto& [key, identity] : _identities) {
        // Cut at the first colon, which ends the provider, so an id that has colons itself stays
        // whole.
        const std::string name = key.substr(key.find(':') + 1);
        if (identity.user == user && key.starts_with("device:")) account.Devices.push_back({name});
        if (identity.user == user && key.starts_with("email:")) account.Email = name;
    }
    return account;
}

Node Backend::GetAccount(const Call& call) { return Written(AccountOf(call.user)); }

Node Backend::DeleteAccount(const Call& call) {
    players.erase(call.user);
    std::erase_if(_identities, [&](const auto& identity) { return identity.second.user == call.user; });
    return Written(DeleteAccountResponse{});
}

Node Backend::MergeAccount(const Call& call) {
    // The other account is proven by a session token of its own, held to the same rules as the
    // caller's. When it is left out, the empty token is refused with 401.
    const std::string other = UserOf(call.Body<MergeAccountRequest>().FromAccountSessionToken.value_or(""));
    if (other == call.user) throw Refusal(400, "That is the same account.", Code::INVALID_ARGUMENT);
    // The other account's ways to sign in now lead to the caller. Its storage, scores and name
    // aren't carried over; they go with the player erased below.
    for (auto& [key, identity] : _identities)
        if (identity.user == other) identity.user = call.user;
    players.erase(other);
    return Written(MergeAccountResponse{AccountOf(call.user)});
}

Node Backend::ReadStorage(const Call& call) {
    const auto& storage = players[call.user].storage;
    StorageObjects reply;
    for (const ReadStorageObjectId& id : call.Body<ReadStorageObjectsRequest>().ObjectIds) {
        const auto found = storage.find({id.Collection.value_or(""), id.Key.value_or("")});
        // An object that doesn't exist, or that is asked for under another user, is left out of
        // the reply and is no error. The client tells by its absence.
        if (found == storage.end() || id.UserId != call.user) continue;
        const auto& [value, version, time] = found->second;
        const std::string updateTime = Date::FromUnix(time).Format("yyyy-MM-ddTHH:mm:ssZ");
        reply.Objects.push_back({id.Collection, id.Key, call.user, value, version, updateTime});
    }
    return Written(reply);
}

std::string Backend::Write(const std::string& user, const std::string& collection, const std::string& key,
                           std::string value) {
    // One counter serves all users and objects, so no version comes twice: an object that is
    // deleted and written again doesn't get back a version that a client may still hold.
    const std::string version = Text("v", ++_writes);
    players.at(user).storage[{collection, key}] = {std::move(value), version, Now()};
    return version;
}

Node Backend::WriteStorage(const Call& call) {
    const auto request = call.Body<WriteStorageObjectsRequest>();
    const auto& storage = players[call.user].storage;
    // The whole request is checked before the first write, so one stale object refuses all of them
    // and nothing is half stored.
    for (const WriteStorageObject& object : request.Objects) {
        // The result is dropped. What matters is that a failure to parse throws here, before
        // anything is written.
        Wire::Parse(object.Value.value());
        // value() throws when a name is absent, which becomes a 400. The loop that writes relies
        // on this when it dereferences the same fields.
        const auto found = storage.find({object.Collection.value(), object.Key.value()});
        const std::string seen = object.Version.value_or(""),
                          present = found == storage.end() ? "" : found->second.version;
        // With v7 stored, a client that has seen v7 may write and one that has seen v6 may not. An
        // empty version means "not there yet" and passes only for a new object, unless
        // isEmptyVersionAlways lets it overwrite. A version for an object that is gone is stale
        // too.
        if (seen != present && !(seen.empty() && isEmptyVersionAlways))
            throw Refusal(400, "The version is stale.", Code::INVALID_ARGUMENT);
    }
    StorageObjectAcks reply;
    // If a request names the same object twice, both have passed the check above, and the later
    // value stays.
    for (const auto& [collection, key, value, seen] : request.Objects)
        reply.Acks.push_back({collection, key, Write(call.user, *collection, *key, *value), call.user});
    return Written(reply);
}

Node Backend::DeleteStorage(const Call& call) {
    // Versions aren't compared here, and an object that doesn't exist is passed over.
    for (const DeleteStorageObjectId& id : call.Body<DeleteStorageObjectsRequest>().ObjectIds)
        players[call.user].storage.erase({id.Collection.value_or(""), id.Key.value_or("")});
    return Written(Empty{});
}

Node Backend::WriteRecord(const Call& call) {
    const auto request = call.Body<WriteLeaderboardRecordRequest>();
    // A board that the player is new to starts at 0, so a negative score never shows. A lower
    // score than the best leaves it as it is, and the reply tells the best, not the one sent.
    int& best = players[call.user].scores[request.LeaderboardId.value()];
    best = std::max(best, request.Score);
    return Written(LeaderboardRecord{request.LeaderboardId, call.user, best});
}

PlayerData Backend::ProfileOf(const std::string& user) const {
    return {.UserId = user, .DisplayName = players.at(user).displayName};
}

// ".../BOARD", or ".../BOARD/owner/USER".
Node Backend::ListRecords(const Call& call) {
    const std::string& board = call.rest[0];
    std::vector<std::pair<int, std::string>> ranking;
    for (const auto& [user, player] : players)
        if (player.scores.contains(board)) ranking.emplace_back(player.scores.at(board), user);
    // Highest score first. Equal scores are ordered by user id, also descending, so that pages
    // fetched one after the other fit together.
    std::ranges::sort(ranking, std::greater());

    const int limit = call.Number("limit", 10);
    int first = call.Number("offset", 0);
    if (call.rest.size() == 3) {
        const auto owner = std::ranges::find(ranking, call.rest[2], &std::pair<int, std::string>::second);
        // Puts the owner in the middle: with limit 10 and the owner at index 20 the page starts at
        // 15, and near the top it starts at 0. A user who isn't on the board counts as standing
        // behind the last, so the page shows the end of the ranking.
        first = std::max(0, static_cast<int>(owner - ranking.begin()) - limit / 2);
    }
    const std::vector<std::string> owners = call.Query("owner_ids");
    LeaderboardPlayerDataRecordList reply;
    for (const auto& [score, user] : ranking) {
        // The loop goes through the whole ranking even when the page is full, because Total counts
        // everyone and the wanted owners may stand outside the page. Places count from 0 here and
        // from 1 in the reply.
        const int place = reply.Total++;
        PlayerData profile = ProfileOf(user);
        profile.Points = score;
        profile.PositionInRanking = place + 1;
        if (place >= first && place - first < limit) reply.Records.push_back({profile, board});
        if (std::ranges::count(owners, user) > 0) reply.OwnerRecords.push_back({profile, board});
    }
    return Written(reply);
}

Node Backend::GetProfile(const Call& call) { return Written(GetPlayerProfileResp{ProfileOf(call.user)}); }

Node Backend::UpdateProfile(const Call& call) {
    using enum UpdatePlayerProfileResult;
    const std::string name = call.Body<UpdatePlayerProfileReq>().DisplayName.value_or("");
    // A name that is empty or too long isn't a Refusal: the reply is a normal one whose result
    // says so, with the old name still in the profile.
    const bool isGood = !name.empty() && name.size() <= LongestName;
    if (isGood) players[call.user].displayName = name;
    return Written(UpdatePlayerProfileResp{ProfileOf(call.user), isGood ? SUCCESS : INVALID_DISPLAY_NAME});
}

Node Backend::GetTime(const Call&) { return Written(ServerTime{static_cast<int>(Now())}); }
