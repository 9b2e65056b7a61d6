#include "Devices.h"
#include "base/Base64.h"
#include "platform/Device.h"
#include "platform/SignIn.h"
#include "save/backend/session/NakamaLoginState.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

namespace {
// The phone is in chapter 7 and linked to an address. The tablet runs, in chapter 2, with an account of its own.
struct TwoDevices : Devices {
    TwoDevices() {
        Start("phone");
        SetChapter(7);
        REQUIRE(SignInByEmail());
        phoneUser = Backend().UserId();
        Start("tablet");
        SetChapter(2);
        NakamaManager::GetData<CloudTutorialData>().CompleteTutorial(1);
        Sync();
    }
    size_t Accounts() { return server.Data()->players.size(); }
    std::string phoneUser;
};
}

TEST_CASE_FIXTURE(TwoDevices, "a second device takes over the account's progress, and then they share it") {
    choice = AccountMergeOption::KeepOther;
    CHECK(SignInByEmail());
    CHECK(offeredChapter == 7);
    CHECK(reloads == 1);
    SetChapter(1);  // the old documents are detached
    Run(3);
    SUBCASE("by the restart button") { Reload(); }
    SUBCASE("at the next start, offline") {
        Device::network = Device::Network::None;
        Start("tablet");
        Device::network = Device::Network::Local;
    }
    CHECK(Chapter() == 7);
    CHECK(!NakamaManager::GetData<CloudTutorialData>().IsTutorialCompleted(1));
    CHECK(NakamaManager::IsLoggedIn());
    CHECK(Accounts() == 1);

    SetChapter(8);
    Sync();
    Start("phone");
    CHECK(Chapter() == 8);
    CHECK(Errors("Nakama") == 0);

    const std::string secrets[] = {Password, NakamaLoginState::DeviceID(), Credentials::Get("nakama.token")};
    for (const std::string& line : log.lines)
        for (const std::string& secret : secrets) CHECK(line.find(secret) == std::string::npos);
}

TEST_CASE_FIXTURE(TwoDevices, "keeping this device's progress holds for the other one too") {
    Start("phone");
    Device::network = Device::Network::None;
    SetChapter(9);  // later than anything of the tablet's
    Run(3);
    Device::network = Device::Network::Local;

    Start("tablet");
    choice = AccountMergeOption::KeepCurrent;
    CHECK(SignInByEmail());
    CHECK(reloads == 0);
    CHECK(Chapter() == 2);
    CHECK(Accounts() == 1);
    Open("phone");
    SUBCASE("at once") {}
    SUBCASE("though the first answer lacks it, and the next is lost") {
        server.Data()->isEmptyVersionAlways = true;
        Credentials::Delete("nakama.token");
        server.Add({"POST /v2/storage", 1, false, ServerReply{200, "{}"}});
        server.Add({"PUT /v2/storage", 1, false, ServerReply{502, ""}});
    }
    Start("phone");
    Run(40);
    CHECK(Chapter() == 2);
    CHECK(OnServer() == R"({"ch_d_ci":2})");
}

TEST_CASE_FIXTURE(TwoDevices, "a link that doesn't come about changes nothing") {
    choice = AccountMergeOption::KeepOther;
    std::string password = Password;
    SUBCASE("a wrong password") { password = "wrong horse"; }
    SUBCASE("the player cancels") { choice = AccountMergeOption::Cancel; }
    SUBCASE("the other account can't be read") { server.Add({"POST /v2/storage", 1, false, ServerReply{502, ""}}); }
    SUBCASE("the merge is refused") { server.Add({"POST /v2/account/merge", 1, false, ServerReply{500, ""}}); }
    CHECK(!SignInByEmail(password));
    CHECK(!NakamaManager::IsLoggedIn());
    CHECK(reloads == 0);
    CHECK(Accounts() == 2);
    SetChapter(3);
    Sync();
    CHECK(OnServer() == R"({"ch_d_ci":3})");
    Start("tablet");
    CHECK(Chapter() == 3);
}

TEST_CASE_FIXTURE(TwoDevices, "only the game's own documents become files") {
    choice = AccountMergeOption::KeepOther;
    server.Add({"POST /v2/storage", 1, false,
                ServerReply{
                    200, Text(R"({"objects": [{"key": "Stranger", "value": "{}", "user_id": ")", phoneUser, "\"}]}")}});
    CHECK(SignInByEmail());
    for (const std::string& file : DataFolder::List("")) CHECK(!file.ends_with(".data"));
}

TEST_CASE_FIXTURE(TwoDevices, "signing out sends what is pending first, and deletes nothing when it can't") {
    Start("phone");
    SetChapter(8);
    server.Add({"PUT /v2/storage", 1, false, ServerReply{502, ""}});
    CHECK(!Answer(Backend().LogOut()));
    CHECK(reloads == 0);
    CHECK(Answer(Backend().LogOut()));
    Reload();
    CHECK(Chapter() == 0);
    CHECK(!NakamaManager::IsLoggedIn());

    choice = AccountMergeOption::KeepOther;
    CHECK(SignInByEmail());
    Reload();
    CHECK(Chapter() == 8);
}

TEST_CASE_FIXTURE(TwoDevices, "an account is deleted on the device only once it is on the server") {
    Start("phone");
    std::string told;
    const auto deleteAccount = [&] {
        Backend().DeleteAccountAndRestart({this, [&](int status, auto message) { told += Text(status, message); }},
                                          {this, [&](auto) { told += " cut"; }});
        Run(0.1f);
    };
    server.Add({"POST /v2/account/delete", 1, false, ServerReply{403, R"({"message": "no"})"}});
    server.Add({.request = "POST /v2/account/delete", .reply = ServerReply{}, .isCut = true});
    deleteAccount();
    deleteAccount();
    CHECK(told == "403no cut");
    Start("phone");
    CHECK(Chapter() == 7);

    deleteAccount();
    CHECK(reloads == 1);
    CHECK(Accounts() == 1);
    Start("phone");
    CHECK(Chapter() == 0);
}

TEST_CASE_FIXTURE(TwoDevices, "what an account had, and what is earned after another device has deleted it, goes on") {
    choice = AccountMergeOption::KeepOther;
    REQUIRE(SignInByEmail());
    Reload();
    Backend().DeleteAccountAndRestart({}, {});
    Run(5);

    Start("phone");
    server.Add({.request = "PUT /v2/storage", .times = 100, .isCut = true});
    Run(150);  // until it has a new account
    REQUIRE(OnServer() == R"({"ch_d_ci":7})");
    Device::network = Device::Network::None;
    server.Mend();
    SetChapter(9);
    Run(5);
    Device::network = Device::Network::Local;
    Run(60);
    CHECK(Chapter() == 9);
    CHECK(OnServer() == R"({"ch_d_ci":9})");
}

TEST_CASE_FIXTURE(Devices, "a game whose account is deleted while it runs gives all it has to the next one") {
    server.Data()->tokenSeconds = 130;
    Start("phone");
    SetChapter(7);
    Sync();
    const std::string token = "Bearer " + Credentials::Get("nakama.token");
    REQUIRE(server.Data()->Answer({"POST", "/v2/account/delete", {{"Authorization", token}}, "{}"}).status == 200);
    Run(200);  // until the session is renewed
    CHECK(OnServer() == R"({"ch_d_ci":7})");
}

namespace {
struct ScriptedGames : PlayGames {
    ScriptedGames() { Offer(); }
    Task<Status> SignIn() override { co_return status; }
    Task<std::string> RequestServerSideAccess() override { co_return code; }
    Status status = Status::Success;
    std::string code = "ada";
};

struct ScriptedApple : AppleSignIn {
    ScriptedApple() { Offer(); }
    Task<Check> GetCredentialState(std::string) override { co_return Check{.state = state}; }
    Task<Credential> QuickLogin() override {
        asked += "quick ";
        co_return Credential{Error{}};
    }
    Task<Credential> LoginWithAppleId() override {
        asked += "dialog";
        co_return dialog;
    }
    CredentialState state = CredentialState::Authorized;
    Credential dialog;
    std::string asked;
};

std::string AppleToken(double expiry) {
    return Text("h.", ToBase64(Text(R"({"exp":)", static_cast<int64_t>(expiry), "}")), ".s");
}
}

TEST_CASE_FIXTURE(Devices,
                  "Play Games is offered where it exists, and a failed link is undone unless it was cancelled") {
    Start("desk");
    CHECK(Backend().GetSupportedPlatformLoginTypes() == std::vector{ELoginType::Email});
    CHECK(!Answer(Backend().LogIn(ELoginType::Google)));

    ScriptedGames games;
    Start("phone");
    SetChapter(7);
    for (const auto& [status, unlinks] :
         {std::pair{PlayGames::Status::Canceled, 0u}, {PlayGames::Status::InternalError, 1u}}) {
        games.status = status;
        CHECK(!Answer(Backend().LogIn(ELoginType::Google)));
        CHECK(server.Requests("POST /v2/account/unlink/google").size() == unlinks);
    }
    games.status = PlayGames::Status::Success;
    CHECK(Answer(Backend().LogIn(ELoginType::Google)));

    Start("tablet");
    choice = AccountMergeOption::KeepOther;
    CHECK(Answer(Backend().LogIn(ELoginType::Google)));
    Reload();
    CHECK(Chapter() == 7);
}

TEST_CASE_FIXTURE(Devices, "Apple's stored token serves while it is good, then the quick login, then the dialog") {
    using State = AppleSignIn::CredentialState;
    ScriptedApple apple;
    Start("phone");
    const struct {
        std::string stored;
        State state;
        std::string asked;
    } cases[] = {
        {AppleToken(Time::Utc() + 500), State::Authorized, ""},
        {AppleToken(Time::Utc() + 500), State::Revoked, "quick dialog"},
        {AppleToken(Time::Utc() - 5), State::Authorized, "quick dialog"},
        {"no token", State::Authorized, "quick dialog"},
    };
    apple.dialog = {.user = "ada", .identityToken = AppleToken(Time::Utc() + 900)};
    for (const auto& [stored, state, asked] : cases) {
        Preferences::SetText("AppleUserId", "ada");
        Credentials::Set("AppleTokenKey", stored);
        apple.state = state;
        CHECK(Answer(Backend().LogIn(ELoginType::Apple)));
        CHECK(std::exchange(apple.asked, "") == asked);
        CHECK(Credentials::Get("AppleTokenKey") == (asked.empty() ? stored : apple.dialog.identityToken));
    }

    apple.OnCredentialsRevoked.Raise("by the player");
    apple.dialog = {AppleSignIn::Error{AppleSignIn::Error::Canceled}};
    CHECK(!Answer(Backend().LogIn(ELoginType::Apple)));
    CHECK(server.Requests("POST /v2/account/unlink").empty());
}
