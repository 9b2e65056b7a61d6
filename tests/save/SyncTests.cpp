#include "Devices.h"
#include "net/Http.h"
#include "platform/Device.h"
#include "render/Display.h"
#include "save/documents/CloudVIPUserOfferPackData.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

constexpr const char *WriteRequest = "PUT /v2/storage", *ReadRequest = "POST /v2/storage";
static const ServerReply badGateway{502, "<html>Bad Gateway</html>"};
static std::string AtChapter(int chapter) { return Text(R"({"ch_d_ci":)", chapter, "}"); }

namespace {
// A player in chapter 3, of which the server knows.
struct Synced : Devices {
    Synced() {
        Start("phone");
        SetChapter(3);
        Sync();
        REQUIRE(OnServer() == AtChapter(3));
    }
    void WipeProgress() {
        Open("phone");
        for (const std::string& file : DataFolder::List(""))
            if (file.ends_with(".data")) DataFolder::Delete(file);
    }
};
}

TEST_CASE_FIXTURE(Synced,
                  "changes are sent together, 15 s apart or when the player leaves, and only when there are any") {
    for (int chapter = 4; chapter <= 13; ++chapter) {
        SetChapter(chapter);
        Run(3);
    }
    Sync();
    CHECK(OnServer() == AtChapter(13));
    const size_t writes = Writes();
    CHECK(writes <= 4);

    SetChapter(13);
    Start("phone");
    Sync();
    CHECK(Writes() == writes);
    CHECK(SignIns() == 1);

    SetChapter(14);
    Display::OnAwayEvent.Raise(true);
    Run(1);
    CHECK(OnServer() == AtChapter(14));

    WriteAsAnotherDevice(AtChapter(15));
    Run(125);  // without changes it looks every two minutes
    CHECK(Chapter() == 15);
    CHECK(Errors() == 0);
}

TEST_CASE_FIXTURE(Synced,
                  "what the server hasn't acknowledged stays pending, is sent ever more rarely, and told once") {
    Fault fault{WriteRequest, 100};
    SUBCASE("an HTML page") { fault.reply = badGateway; }
    SUBCASE("half a reply") { fault.reply = ServerReply{200, R"({"acks": [{"ver)"}; }
    SUBCASE("no acknowledgement") { fault.reply = ServerReply{200, R"({"acks": null})"}; }
    server.Add(fault);
    SetChapter(4);
    const size_t before = Writes();
    Run(300);  // after 15 s, 30 s, 60 s, and then every two minutes
    CHECK(Writes() - before <= 5);
    CHECK(Errors() == 1);
    server.Mend();
    Start("phone");
    Sync();
    CHECK(OnServer() == AtChapter(4));
}

TEST_CASE_FIXTURE(Synced, "the server's progress wins unless this device is further on, whatever the clocks say") {
    for (const double error : {0., 3 * 3600., -3 * 3600.}) {
        CAPTURE(error);
        clockError = error;
        Start("phone");
        SetChapter(3);
        Sync();
        const struct {
            int here, onServer, goesOn;
        } cases[] = {{4, 9, 9}, {11, 10, 11}, {11, 2, 11}};  // the last server was restored from an old backup
        for (const auto& [here, onServer, goesOn] : cases) {
            Device::network = Device::Network::None;
            if (Chapter() != here) SetChapter(here);
            Run(5);
            WriteAsAnotherDevice(AtChapter(onServer));
            Device::network = Device::Network::Local;
            Run(125);
            CHECK(Chapter() == goesOn);
            CHECK(OnServer() == AtChapter(goesOn));
        }
        WriteAsAnotherDevice(AtChapter(3));
        WipeProgress();
    }
}

TEST_CASE_FIXTURE(Synced, "a write whose answer is lost or late doesn't undo what was earned meanwhile") {
    Fault fault{.request = WriteRequest, .isHeld = true};
    SUBCASE("late") {}
    SUBCASE("lost") { fault.isCut = true; }
    server.Add(fault);
    Time::Skip(1);
    SetChapter(4);
    const size_t before = Writes();
    RunUntil([&] {
        if (Http::UnderWay() == 0) World::Current().Frame(0.1f);
        return Writes() > before;
    });
    SetChapter(5);
    Backend().SavePendingData();
    World::Current().Frame(0);
    server.Data()->clock = Time::Utc() + 3;  // it arrives after that change
    server.Mend();
    while (OnServer() != AtChapter(4)) std::this_thread::yield();

    Run(40);
    CHECK(Chapter() == 5);
    CHECK(OnServer() == AtChapter(5));
}

TEST_CASE_FIXTURE(Synced, "documents made from defaults never overwrite the account's") {
    SUBCASE("where an empty version means only if absent") {}
    SUBCASE("where it means always") { server.Data()->isEmptyVersionAlways = true; }
    WipeProgress();
    Start("phone");
    CHECK(Chapter() == 3);

    WipeProgress();
    DataFolder::Delete("preferences.json");
    server.Add({ReadRequest, 100, false, badGateway});
    const size_t writes = Writes("Cloud");
    for (int starts = 0; starts < 2; ++starts) {
        Start("phone");
        SetChapter(1);
        Sync();
    }
    CHECK(Writes("Cloud") == writes);
    server.Mend();
    Sync();
    CHECK(Chapter() == 3);
    CHECK(OnServer() == AtChapter(3));
}

TEST_CASE_FIXTURE(Synced, "a member that is false only here comes back false") {
    NakamaManager::GetData<CloudVIPUserOfferPackData>().SetDoubleSpeedFree(false);
    Sync();
    WipeProgress();
    Start("phone");
    CHECK(!NakamaManager::GetData<CloudVIPUserOfferPackData>().DoubleSpeedFree);
}

TEST_CASE_FIXTURE(Synced, "a server that lies takes nothing away") {
    const struct {
        std::string key, value;
        bool isOwners = true;
    } cases[] = {
        {"CloudChapterData", "{\"ch_d_ci\":"},
        {"CloudChapterData", R"({"ch_d_ci":9,"ch_d_si":"x"})"},
        {"CloudChapterData", "{}"},
        {"CloudChapterData", AtChapter(-5)},
        {"CloudChapterData", AtChapter(9), false},
        {"../../Stranger", "{}"},
    };
    for (const auto& [key, value, isOwners] : cases) {
        CAPTURE(key);
        CAPTURE(value);
        server.Add({ReadRequest, 1, false,
                    ServerReply{200, Text(R"({"objects": [{"key": ")", key, R"(", "value": )", WriteJson(value),
                                          R"(, "user_id": ")", isOwners ? Backend().UserId() : "another",
                                          R"(", "version": ")", Device::NewId(), "\"}]}")}});
        Start("phone");
        CHECK(Chapter() == 3);
        Run(40);
        CHECK(OnServer() == AtChapter(3));
    }
}

TEST_CASE_FIXTURE(Synced, "the game opens while the server is silent, and takes its answer when that comes") {
    std::string request = ReadRequest;
    SUBCASE("a read") {}
    SUBCASE("the sign-in") {
        request = "POST /v2/account/authenticate";
        server.Data()->RevokeTokens();
        Credentials::Delete("nakama.token");
    }
    WriteAsAnotherDevice(AtChapter(6));
    server.Add({.request = request, .isHeld = true});
    Backend().StartServer(CloudDataManager::Instance(), {});
    const double start = Time::Real();
    while (!Backend().DatasLoaded()) World::Current().Frame(0.1f);
    CHECK(Time::Real() - start < 5);
    CHECK(Chapter() == 3);
    server.Mend();
    Run(5);
    CHECK(Chapter() == 6);
}

TEST_CASE_FIXTURE(Synced, "a first conflict is no error, whatever was read before it") {
    SUBCASE("at the start") { Start("phone"); }
    SUBCASE("between the look and the write") {
        server.Add({WriteRequest, 1, false, ServerReply{400, R"({"code": 3})"}});
    }
    SUBCASE("in another conflict, long ago") {
        Device::network = Device::Network::None;
        SetChapter(4);
        Run(5);
        WriteAsAnotherDevice(AtChapter(5));
        Device::network = Device::Network::Local;
        Sync();
        REQUIRE(Chapter() == 5);
        Run(70);
    }
    WriteAsAnotherDevice(AtChapter(6));
    Run(5);
    SetChapter(7);
    Run(36);
    CHECK(OnServer() == AtChapter(7));
    CHECK(Errors() == 0);
}

TEST_CASE_FIXTURE(Devices, "a second load keeps a replaced document, and takes a newer one from the server") {
    Start("phone");
    CloudChapterData place;
    place.ChapterIndex = 5;
    NakamaManager::ReplaceData(place);
    const auto loadAgain = [this] {
        bool hasLoaded = false;
        Backend().LoadData({this, [&] { hasLoaded = true; }});
        RunUntil([&] { return hasLoaded; });
    };
    loadAgain();
    Sync();
    CHECK(OnServer() == R"({"ch_d_ci":5})");

    WriteAsAnotherDevice(R"({"ch_d_ci":6})");
    loadAgain();
    CHECK(Chapter() == 6);
}
