/*
 * Checks how the client signs in, renews its session, takes the time, reaches the leaderboard and
 * reads links. The cases with a server adjust its key, tokens, replies or settings, or the
 * network, call Start and let simulated time pass with Run. They then compare what arrived at the
 * server, and what was logged, with exact counts, so the lengths given to Run are chosen to fall
 * just before or after a deadline.
 */
#include "Devices.h"
#include "api/messages/Leaderboards.h"
#include "platform/Device.h"
#include "save/backend/TrustedTime.h"
#include "save/backend/session/NakamaEnvironment.h"

TEST_CASE_FIXTURE(Devices, "a refused key causes no more sign-ins than the back-off allows") {
    // The server gets a key that the client doesn't know, and the right one is kept to be put back
    // below.
    const std::string key = std::exchange(server.Data()->serverKey, "another");
    Start("phone");
    // The wait doubles from 4 s to 64 s and then stays at 120 s. Each round looks half a second
    // before the retry is due and again 0.05 s after it, so an early retry fails the test as
    // surely as a missing one.
    for (const float pause : {4.f, 8.f, 16.f, 32.f, 64.f, 120.f, 120.f}) {
        const size_t before = SignIns();
        Run(pause - 0.5f);
        CHECK(SignIns() == before);
        Run(0.55f);
        CHECK(SignIns() == before + 1);
    }
    // The attempt made by Start and the seven retries make eight.
    CHECK(Errors("Failed to log in") == 8);
    server.Data()->serverKey = key;
    // Longer than the longest wait of 120 s, so one retry with the right key must fall within it.
    Run(140);
    CHECK(OnServer() == "{}");
}

TEST_CASE_FIXTURE(Devices, "without a network the game starts in silence, and signs in when there is one") {
    Device::network = Device::Network::None;
    Start("phone");
    Run(30);
    CHECK(Errors("Nakama") == 0);
    Device::network = Device::Network::Local;
    // The 30 s offline must not have built up a long wait.
    Run(2.1f);
    CHECK(SignIns() == 1);
}

TEST_CASE_FIXTURE(Devices, "a session is renewed when it ends or is refused, but a fresh one not within 120 s") {
    SUBCASE("tokens that are over at once") { server.Data()->tokenSeconds = -1000; }
    SUBCASE("a revoked token, and many refused writes") {}
    Start("phone");
    server.Data()->RevokeTokens();
    // Holds for tokens issued from now on, so the first keeps its own lifetime and the second
    // sign-in gets 200 s.
    server.Data()->tokenSeconds = 200;
    SetChapter(2);
    Run(119);
    CHECK(SignIns() == 1);
    Run(20);
    CHECK(SignIns() == 2);
    CHECK(OnServer() == R"({"ch_d_ci":2})");
    // The second token came about 120 s after the start and is some 19 s old here; 185 s more take
    // it past its 200 s.
    Run(185);
    CHECK(SignIns() == 3);
}

TEST_CASE_FIXTURE(Devices, "only a Local server may do without TLS, and with no server nobody is asked") {
    size_t errors = 0;
    SUBCASE("none") { settings = R"({"NakamaServerSettings": {}})"; }
    SUBCASE("plain http") {
        for (size_t at; (at = settings.find("Local")) != std::string::npos;) settings.replace(at, 5, "Prod");
        errors = 1;
    }
    Start("phone");
    Sync();
    CHECK(server.Requests().empty());
    CHECK(Errors() == errors);
    CHECK(Backend().GetSupportedPlatformLoginTypes().empty());
    CHECK(!SignInByEmail());
}

TEST_CASE_FIXTURE(Devices, "the backend's clock takes only a plausible time") {
    clockError = 1000;
    for (const char* reply : {"{}", R"({"epoch_seconds": -1})", R"({"epoch_seconds": 9e18})", "<html>"}) {
        // The reply is used up by one request, so each round meets its own bad time and the start
        // after the loop gets the real one.
        server.Add({"GET /v2/server_time", 1, false, ServerReply{200, reply}});
        Start("phone");
        Run(0.1f);  // the start doesn't wait for the time
        CHECK(!TrustedTime::Trusted());
        CHECK(std::abs(TrustedTime::Timestamp() - Time::Utc()) < 2);
    }
    Start("phone");
    Run(0.1f);
    CHECK(std::abs(TrustedTime::Timestamp() + 1000 - Time::Utc()) < 2);
}

TEST_CASE_FIXTURE(Devices, "scores and names reach the leaderboard, and a refused name is a failure") {
    std::string told;
    const Callback<> success{this, [&] { told += "+"; }}, failure{this, [&] { told += "-"; }};
    // Each name is a device of its own and so a player of its own. Ada's score of -5 comes back as
    // 1 in the list below.
    for (const auto& [name, score] : {std::pair{"Ada", -5}, {"Bo", 40}}) {
        Start(name);
        Backend().UpdatePlayerProfile(name, success, failure);
        Backend().SetPersonalLeaderboardRecord(score, "PVP", success, failure);
        Run(0.1f);
    }
    Backend().UpdatePlayerProfile("", success, failure);
    Run(0.1f);
    const NakamaManager::OnRecords list{this, [&](const NakamaHttp::LeaderboardPlayerDataRecordList& page) {
                                            for (const auto& record : page.Records)
                                                told += Text(" ", *record.PlayerData->DisplayName,
                                                             record.PlayerData->Points);
                                        }};
    Backend().GetLeaderboardTop("PVP", 100, list, failure);
    Run(0.1f);
    // Bo was started last and is the user here, so a page of one holds just Bo.
    Backend().GetLeaderboardAroundUser("PVP", 1, list, failure);
    Run(0.1f);
    CHECK(told == "++++- Bo40 Ada1 Bo40");
}

TEST_CASE("a link needs a key and an environment") {
    const auto link = DeepLinkHelper::TryParseUrl("game://verify?key=K&environment=sTaGiNg&variant=b");
    REQUIRE(link);
    CHECK(Text(link->verificationKey, link->variant, ToStringSuffix(link->environment)) == "Kb (QA)");
    // Refused in turn are a link without a query, one without an environment, one with an empty
    // key and one with a parameter that has no value.
    for (const char* url : {"game://verify", "x?key=K", "x?key=&environment=prod", "x?key=K&environment=prod&variant"})
        CHECK(!DeepLinkHelper::TryParseUrl(url));
}
