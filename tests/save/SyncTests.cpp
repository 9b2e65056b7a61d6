#include "Devices.h"
#include "base/Date.h"
#include "net/Http.h"
#include "platform/Device.h"
#include "save/documents/CloudVIPUserOfferPackData.h"
#include "store/DataFolder.h"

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

TEST_CASE_FIXTURE(Synced, "changes are sent together, 15 s apart, and only when there are any") {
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
    CHECK(Errors() == 0);
}

TEST_CASE_FIXTURE(Synced, "what the server hasn't acknowledged stays pending, also over a restart") {
    Fault fault{WriteRequest, 100};
    SUBCASE("an HTML page") { fault.reply = badGateway; }
    SUBCASE("half a reply") { fault.reply = ServerReply{200, R"({"acks": [{"ver)"}; }
    SUBCASE("no acknowledgement") { fault.reply = ServerReply{200, R"({"acks": null})"}; }
    SUBCASE("an empty 401") { fault.reply = ServerReply{401, ""}; }
    server.Add(fault);
    SetChapter(4);
    Sync();
    CHECK(Errors("Failed to write") > 0);
    server.Mend();
    Start("phone");
    Sync();
    CHECK(OnServer() == AtChapter(4));
}

TEST_CASE_FIXTURE(Synced, "of two copies that differ the later one wins, whatever the device's clock says") {
    for (const double error : {0., 3 * 3600., -3 * 3600.}) {
        CAPTURE(error);
        clockError = error;
        Start("phone");
        Sync();

        Device::network = Device::Network::None;
        SetChapter(4);
        Run(5);
        WriteAsAnotherDevice(AtChapter(9));
        Device::network = Device::Network::Local;
        Sync();
        CHECK(Chapter() == 9);
        const size_t writes = Writes();
        Sync();
        CHECK(Writes() == writes);

        WriteAsAnotherDevice(AtChapter(10));
        Run(5);
        SetChapter(11);
        Run(36);
        CHECK(Chapter() == 11);
        CHECK(OnServer() == AtChapter(11));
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
        std::string key, value, time;
        int chapter;
    } cases[] = {
        {"CloudChapterData", "{\"ch_d_ci\":", "now", 3},
        {"CloudChapterData", R"({"ch_d_ci":"x"})", "now", 3},
        {"CloudChapterData", "{}", "2999-01-01T00:00:00Z", 3},
        {"CloudChapterData", "{}", "yesterday", 3},
        {"../../Stranger", "{}", "now", 3},
        {"CloudChapterData", AtChapter(-5), "now", 0},  // that one is believed, within reason
    };
    for (const auto& [key, value, time, chapter] : cases) {
        CAPTURE(value);
        CAPTURE(time);
        const std::string now = Date::FromUnix(Time::Utc() + 4).Format("yyyy-MM-ddTHH:mm:ssZ");
        server.Add({ReadRequest, 1, false,
                    ServerReply{200, Text(R"({"objects": [{"key": ")", key, R"(", "value": )", WriteJson(value),
                                          R"(, "version": ")", Device::NewId(), R"(", "update_time": ")",
                                          time == "now" ? now : time, "\"}]}")}});
        Start("phone");
        CHECK(Chapter() == chapter);
    }
}

TEST_CASE_FIXTURE(Synced, "a refusal of the version just read is an error, not a reason to read again") {
    server.Add({WriteRequest, 2, false, ServerReply{400, R"({"code": 3})"}});
    const size_t reads = server.Requests(ReadRequest).size();
    SetChapter(4);
    Run(55);
    CHECK(server.Requests(ReadRequest).size() == reads + 1);
    CHECK(Errors("version just read") == 1);
    CHECK(OnServer() == AtChapter(4));
}

TEST_CASE_FIXTURE(Synced, "a first conflict is no error, whatever was read before it") {
    SUBCASE("at the start") { Start("phone"); }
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
