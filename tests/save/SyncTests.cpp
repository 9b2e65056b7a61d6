/*
 * Checks that progress survives the exchange between local files and the server, whichever of them
 * is stale, damaged or out of reach. A change goes into a document in memory, is saved in the
 * device's folder and is sent in a later write; a refused write leads to a read, after which one
 * side's progress is kept. The cases break one link of this chain with a Fault, a dead network, an
 * edited file or a write by another device, then restore it and compare both ends. Files are
 * edited between Open and Start, so that the next start loads them.
 */
#include "Devices.h"
#include "net/Http.h"
#include "platform/Device.h"
#include "render/Display.h"
#include "save/backend/session/NakamaLoginState.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/CloudVIPUserOfferPackData.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

constexpr const char *WriteRequest = "PUT /v2/storage", *ReadRequest = "POST /v2/storage";
static const ServerReply badGateway{502, "<html>Bad Gateway</html>"};
static std::string AtChapter(int chapter) { return Text(R"({"ch_d_ci":)", chapter, "}"); }
static CloudResourcesData& Purse() { return NakamaManager::GetData<CloudResourcesData>(); }
static int Gold() { return Purse().GetResourceAmount(1); }
// A negative amount spends.
static void Earn(int gold) { Purse().ChangeResourceAmount(1, gold); }

namespace {
// A player in chapter 3, of which the server knows.
struct Synced : Devices {
    // Ends with the server holding chapter 3, so that later cases start from a write that has been
    // acknowledged, not from one still pending.
    Synced() {
        Start("phone");
        SetChapter(3);
        Sync();
        REQUIRE(OnServer() == AtChapter(3));
    }
    // Spare copies go too, since their names also end in .data, but preferences.json stays. The
    // caller has to call Start before it uses the documents again.
    void WipeProgress() {
        Open("phone");
        for (const std::string& file : DataFolder::List(""))
            if (file.ends_with(".data")) DataFolder::Delete(file);
    }
};
}

TEST_CASE_FIXTURE(Synced,
                  "changes are sent together, 15 s apart or when the player leaves, and only when there are any") {
    // Ten changes, 3 s apart, span 30 s. One write per change would far exceed the limit of 4
    // below, which also has to cover the fixture's own writes.
    for (int chapter = 4; chapter <= 13; ++chapter) {
        SetChapter(chapter);
        Run(3);
    }
    Sync();
    CHECK(OnServer() == AtChapter(13));
    const size_t writes = Writes();
    CHECK(writes <= 4);

    // Setting the chapter it already has is no change, so nothing may be sent. The restart must
    // also reuse the stored token rather than sign in again.
    SetChapter(13);
    Start("phone");
    Sync();
    CHECK(Writes() == writes);
    CHECK(SignIns() == 1);

    SetChapter(14);
    // Only one second passes after this, far less than the 15 s between writes, so the event
    // itself must cause the write.
    Display::OnAwayEvent.Raise(true);
    Run(1);
    CHECK(OnServer() == AtChapter(14));

    CHECK(Errors() == 0);
}

TEST_CASE_FIXTURE(Synced, "the server is read at the start, and again only when it refuses a write") {
    Sync();
    const auto reads = [this] { return server.Requests(ReadRequest).size(); };
    const size_t before = reads();
    SetChapter(4);
    Run(300);
    CHECK(reads() == before);
    // The stored document is now newer than the one this device last saw, so the write of chapter
    // 5 is refused. That costs one read, which brings chapter 6.
    WriteAsAnotherDevice(AtChapter(6));
    SetChapter(5);
    Sync();
    CHECK(reads() == before + 1);
    CHECK(Chapter() == 6);
}

TEST_CASE_FIXTURE(Synced, "what the server hasn't acknowledged stays pending, and is sent again every 15 s") {
    // The fault has to outlast the run: 100 replies against some 10 tries.
    Fault fault{WriteRequest, 100};
    SUBCASE("an HTML page") { fault.reply = badGateway; }
    SUBCASE("half a reply") { fault.reply = ServerReply{200, R"({"acks": [{"ver)"}; }
    SUBCASE("no acknowledgement") { fault.reply = ServerReply{200, R"({"acks": null})"}; }
    server.Add(fault);
    SetChapter(4);
    const size_t before = Writes();
    Run(150);
    // 150 s hold ten intervals of 15 s; the bounds leave room for where the first one begins.
    CHECK(Writes() - before >= 8);
    CHECK(Writes() - before <= 10);
    CHECK(Errors("Failed to write") == Writes() - before);
    server.Mend();
    // The change must come back from the device's files, since the restart drops what was in
    // memory.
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
            // The second case leaves the device at chapter 11 with everything sent. The third
            // therefore changes nothing here, and the device must notice by itself that the server
            // fell back to 2.
            if (Chapter() != here) SetChapter(here);
            Run(5);
            WriteAsAnotherDevice(AtChapter(onServer));
            Device::network = Device::Network::Local;
            Start("phone");
            Sync();
            CHECK(Chapter() == goesOn);
            CHECK(OnServer() == AtChapter(goesOn));
        }
        // Both ends go back to chapter 3 for the next clock error. Without the wipe the device's
        // chapter 11 would win over the server's 3.
        WriteAsAnotherDevice(AtChapter(3));
        WipeProgress();
    }
}

TEST_CASE_FIXTURE(Synced, "a write whose answer is lost or late doesn't undo what was earned meanwhile") {
    Earn(100);
    Sync();
    Fault fault{.request = WriteRequest, .isHeld = true};
    SUBCASE("late") {}
    SUBCASE("lost") { fault.isCut = true; }
    server.Add(fault);
    Earn(10);
    const size_t before = Writes();
    // Time moves on only while no request is under way. The loop thus stops when the server has
    // the write and the client still waits for the answer.
    RunUntil([&] {
        if (Http::UnderWay() == 0) World::Current().Frame(0.1f);
        return Writes() > before;
    });
    // Earned and saved while the write of 110 is unanswered, so the file is ahead of both the
    // server and the request.
    Earn(3);
    Backend().SavePendingData();
    World::Current().Frame(0);
    // Lets the held answer go. The loop below waits in real time until the server has stored the
    // 110, because it works on its own thread.
    server.Mend();
    while (OnServer("CloudResourcesData") != R"({"rc_d":{"1":110}})") std::this_thread::yield();

    Run(40);
    // 100 + 10 + 3. Taking the server's copy as newer would leave 110, and adding the unanswered
    // 10 again would make 123.
    CHECK(Gold() == 113);
    CHECK(OnServer("CloudResourcesData") == R"({"rc_d":{"1":113}})");
}

TEST_CASE_FIXTURE(Devices, "a newcomer's first write may lose its answer, too") {
    // The server stores the document but the client doesn't learn of it. Its next write then
    // collides with its own first one, which must not be taken for another device's progress.
    server.Add({.request = WriteRequest, .isCut = true});
    Start("phone");
    Run(5);
    SetChapter(5);
    Run(40);
    CHECK(Chapter() == 5);
    CHECK(OnServer() == AtChapter(5));
}

TEST_CASE_FIXTURE(Devices,
                  "a document that the server lacked at the start is no stand-in, whoever writes one meanwhile") {
    Start("phone");
    Device::network = Device::Network::None;
    Earn(500);
    SetChapter(1);
    Run(5);
    // The account had no such document when this device looked, so the 500 gold were earned on a
    // true beginning and must not give way to the 1 gold written here.
    WriteAsAnotherDevice(R"({"rc_d":{"1":1}})", "CloudResourcesData");
    Device::network = Device::Network::Local;
    Sync();
    CHECK(Gold() == 500);
}

TEST_CASE_FIXTURE(Synced, "what is earned after a spare file took over stays") {
    Earn(100);
    Sync();
    SUBCASE("this device's own") {}
    SUBCASE("that of another device's progress") {
        WriteAsAnotherDevice(AtChapter(4));
        WriteAsAnotherDevice(R"({"rc_d":{"1":200}})", "CloudResourcesData");
        Start("phone");
    }
    // Read after the other device's progress may have been taken over, so the sum at the end holds
    // for both subcases.
    const int before = Gold();
    Open("phone");
    // Only the main file goes, which leaves the spare as the local copy to load.
    DataFolder::Delete(
        Text(NakamaLoginState::LocalDataFolderPrefix, NakamaLoginState::DeviceID(), "/CloudResourcesData.data"));
    // Offline, the start can't fetch the document and has to use the spare.
    Device::network = Device::Network::None;
    Start("phone");
    Earn(1000);
    Run(5);
    Device::network = Device::Network::Local;
    Start("phone");
    Sync();
    CHECK(Gold() == before + 1000);
}

TEST_CASE_FIXTURE(Synced, "a spare file that is older than the server's copy gives way to it") {
    const auto named = [](const char* end) {
        return Text(NakamaLoginState::LocalDataFolderPrefix, NakamaLoginState::DeviceID(), "/CloudChapterData", end);
    };
    Open("phone");
    std::string old;
    // Taken before chapter 5 is written, so it holds an earlier state. Without a spare file the
    // rest would prove nothing, hence REQUIRE.
    REQUIRE(DataFolder::Read(named(".spare.data"), old));
    Start("phone");
    SetChapter(5);
    Sync();
    Open("phone");
    // The old spare is now the only local copy of the chapter, while the server has chapter 5.
    DataFolder::Save(named(".spare.data"), old);
    DataFolder::Delete(named(".data"));
    Start("phone");
    Sync();
    CHECK(Chapter() == 5);
}

TEST_CASE_FIXTURE(Synced, "what was done without a network outlives lost preferences, empty answers and idle devices") {
    Earn(1000);
    Sync();
    Device::network = Device::Network::None;
    Start("phone");
    // The server still has 1000 gold. If its copy won, the 900 would be back in the purse although
    // they were spent.
    Earn(-900);
    NakamaManager::GetData<CloudStatsData>().AddStatInt(StatEnum::GoldSpend, 900, true);
    Run(5);
    SUBCASE("the preferences are gone") {
        Open("phone");
        DataFolder::Delete("preferences.json");
    }
    // An empty answer to a read must not pass for an account without documents.
    SUBCASE("the server answers with nothing") { server.Add({ReadRequest, 3, false, ServerReply{200, "{}"}}); }
    // The tablet's statistics are newer on the server but know nothing of the 900 spent, so being
    // written later must not make them win.
    SUBCASE("a tablet was merely opened") { WriteAsAnotherDevice(R"({"st_d_t":{"LoginDays":1}})", "CloudStatsData"); }
    Device::network = Device::Network::Local;
    Start("phone");
    Run(40);
    CHECK(Gold() == 100);
    CHECK(OnServer("CloudResourcesData") == R"({"rc_d":{"1":100}})");
}

TEST_CASE_FIXTURE(Synced, "documents made from defaults never overwrite the account's") {
    SUBCASE("where an empty version means only if absent") {}
    // On such a server a write without a version replaces what is there, so the client can't count
    // on a refusal to protect the account.
    SUBCASE("where it means always") { server.Data()->isEmptyVersionAlways = true; }
    WipeProgress();
    Start("phone");
    CHECK(Chapter() == 3);

    // Now nothing local is left and each read fails, so the client has only defaults and can't
    // tell whether the account has progress.
    WipeProgress();
    DataFolder::Delete("preferences.json");
    server.Add({ReadRequest, 100, false, badGateway});
    const size_t writes = Writes("Cloud");
    // The second start finds the files that the first one saved. Being loaded from disk must not
    // turn defaults into progress worth sending.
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
    // With the local files gone, the false can come only from the server, so the write must have
    // included it.
    WipeProgress();
    Start("phone");
    CHECK(!NakamaManager::GetData<CloudVIPUserOfferPackData>().DoubleSpeedFree);
}

TEST_CASE_FIXTURE(Synced, "a server that lies takes nothing away") {
    // In turn: a value cut short, a wrong type beside a plausible chapter 9, an empty document, a
    // negative chapter, a document of another user, and a key that leads out of the folder.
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
        // The value is a string that itself holds JSON, so WriteJson quotes it once more. A new id
        // as version makes the document look like news to the client.
        server.Add({ReadRequest, 1, false,
                    ServerReply{200, Text(R"({"objects": [{"key": ")", key, R"(", "value": )", WriteJson(value),
                                          R"(, "user_id": ")", isOwners ? Backend().UserId() : "another",
                                          R"(", "version": ")", Device::NewId(), "\"}]}")}});
        Start("phone");
        CHECK(Chapter() == 3);
        // Only one read was answered falsely. The time left lets the client write, which shows
        // that it didn't pass the bad document on.
        Run(40);
        CHECK(OnServer() == AtChapter(3));
    }
}

TEST_CASE_FIXTURE(Synced, "the game opens with the server's answer") {
    std::string request = ReadRequest;
    SUBCASE("to a read") {}
    SUBCASE("to the sign-in") {
        request = "POST /v2/account/authenticate";
        // Both the server and the device must forget the token, so that the start has to sign in
        // and meets the held request.
        server.Data()->RevokeTokens();
        Credentials::Delete("nakama.token");
    }
    WriteAsAnotherDevice(AtChapter(6));
    server.Add({.request = request, .isHeld = true});
    Backend().StartServer(CloudDataManager::Instance(), {});
    // Ten seconds of game time pass without an answer, and the game must not open with the local
    // chapter 3 meanwhile.
    for (int frames = 0; frames < 100; ++frames) World::Current().Frame(0.1f);
    CHECK(!Backend().DatasLoaded());
    server.Mend();
    RunUntil([] { return Backend().DatasLoaded(); });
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
        // Puts more than a minute between the two conflicts, so that the second counts as a first
        // one again.
        Run(70);
    }
    WriteAsAnotherDevice(AtChapter(6));
    Run(5);
    SetChapter(7);
    // Leaves room for the refused write, the read and another write 15 s later.
    Run(36);
    CHECK(OnServer() == AtChapter(7));
    CHECK(Errors() == 0);
}

TEST_CASE_FIXTURE(Devices, "a second load keeps a replaced document, and takes a newer one from the server") {
    Start("phone");
    CloudChapterData place;
    place.ChapterIndex = 5;
    NakamaManager::ReplaceData(place);
    // Waits for the callback before it returns, which also keeps hasLoaded alive for as long as
    // the callback may set it.
    const auto loadAgain = [this] {
        bool hasLoaded = false;
        Backend().LoadData({this, [&] { hasLoaded = true; }});
        RunUntil([&] { return hasLoaded; });
    };
    // Chapter 5 hasn't been sent yet, so this load must not replace it with the server's document.
    loadAgain();
    Sync();
    CHECK(OnServer() == R"({"ch_d_ci":5})");

    WriteAsAnotherDevice(R"({"ch_d_ci":6})");
    loadAgain();
    CHECK(Chapter() == 6);
}
