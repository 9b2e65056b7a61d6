/*
 * Plays one account on three devices in random order, with lost replies, wrong clocks, missing
 * preferences and a server set back to old backups, and then checks that nothing was lost or
 * doubled. The constructor joins the devices into one account, each Visit is one session on one of
 * them, and a last round without faults lets them agree. Gold, goods and marks lie in separate
 * documents, so a merge that takes one document from one device and its partner from another
 * breaks the sum.
 */
#include "Devices.h"
#include "platform/Device.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/CloudUnitData.h"
#include "store/DataFolder.h"
#include <cstdlib>
#include <random>

namespace {
// Three devices of one player. Gold buys goods, and comes with a mark: gold + goods = 1000 + marks, each in a document
// of its own.
struct Household : Devices {
    static constexpr std::array names{"phone", "tablet", "desk"};

    // The phone earns the 1000 gold and brings them into the account. The others sign in with
    // KeepOther, so they take the account's progress instead of their own, and reload to use it.
    explicit Household(unsigned seed) : _chance(seed) {
        for (const char* name : names) {
            Start(name);
            choice = AccountMergeOption::KeepOther;
            if (name == names[0]) Earn(1000);
            REQUIRE(SignInByEmail());
            if (name != names[0]) Reload();
            Run(20);
        }
    }

    // The standard fixes the sequence of mt19937 but not what its distributions make of it, so the
    // plain remainder lets a seed give the same game everywhere. The count must be above 0.
    int Below(int count) { return static_cast<int>(_chance() % static_cast<unsigned>(count)); }
    bool Happens(int percent) { return Below(100) < percent; }

    // A purchase moves 1 from gold to goods, and a gain adds 1 to both gold and marks, so each act
    // keeps the sum. Goods and Marks hand out bare references, so their documents are saved by
    // hand.
    void Play() {
        switch (Below(3)) {
        case 0:
            Earn(-1);
            ++Goods();
            Get<CloudUnitData>().Save();
            break;
        case 1:
            Earn(1);
            ++Marks();
            Get<CloudStatsData>().Save();
            break;
        default: Get<CloudChapterData>().UpdateWaveInfo(Waves() + 1);
        }
    }

    // Now and then the server is restored from an old backup.
    void RestoreServer() {
        auto& storage = server.Data()->players.begin()->second.storage;
        // Half of the calls take a backup, the others put the last one back once there is one.
        if (Happens(50)) _backup = storage;
        else if (!_backup.empty()) storage = _backup;
    }

    void Visit() {
        if (Happens(20)) RestoreServer();
        // An hour slow, right, or an hour fast.
        clockError = 3600. * (Below(3) - 1);
        const int network = Below(4);  // none, one that comes late, or one
        // With 0 the whole visit is offline, with 1 the network comes right after the start, and
        // with 2 or 3 it is there from the beginning.
        if (network <= 1) Device::network = Device::Network::None;
        const char* device = names[static_cast<size_t>(Below(3))];
        Open(device);
        if (Happens(10)) DataFolder::Delete("preferences.json");
        Start(device);
        if (network > 0) Device::network = Device::Network::Local;
        if (Happens(30)) server.Add({"PUT /v2/storage", 1 + Below(2), false, ServerReply{502, ""}});
        if (Happens(30)) server.Add({.request = "PUT /v2/storage", .isCut = true});  // the answer is lost
        if (Happens(10)) server.Add({.request = "POST /v2/storage", .isCut = true});
        if (Happens(20)) server.Add({"POST /v2/storage", 1 + Below(3), false, ServerReply{200, "{}"}});
        Run(static_cast<float>(Below(20)));
        for (int acts = Below(12); acts > 0; --acts) {
            Play();
            Run(static_cast<float>(Below(8)));
        }
        Run(static_cast<float>(Below(30)));
        if (Happens(50)) Answer(Backend().SendPending());  // as the game does when it is closed
        // Noted before the next device starts, because Waves reads the documents of the device in
        // use.
        furthest = std::max(furthest, Waves());
        server.Mend();
        Device::network = Device::Network::Local;
        clockError = 0;
    }

    template <class Document> static Document& Get() { return NakamaManager::GetData<Document>(); }
    static int Gold() { return Get<CloudResourcesData>().GetResourceAmount(1); }
    static void Earn(int gold) { Get<CloudResourcesData>().ChangeResourceAmount(1, gold); }
    static int& Goods() { return Get<CloudUnitData>().CloudUnitDataConfigList[1].CardNumber; }
    static float& Marks() { return Get<CloudStatsData>().Total[StatEnum::GoldGain]; }
    static int Waves() { return Get<CloudChapterData>().IncrementalWaveIndex; }

    int furthest = 0;  // that any device has come

private:
    std::mt19937 _chance;
    decltype(Backend::Player::storage) _backup;
};
}

// DEVICE_SEEDS=300 build/dev/bin/save-tests -tc="*by turns*" tries as many players.
TEST_CASE("played by turns at random, an account's devices lose no progress and no gold, and gain none") {
    const char* wanted = std::getenv("DEVICE_SEEDS");
    const unsigned count = wanted ? static_cast<unsigned>(std::atoi(wanted)) : 3;
    for (unsigned seed = 1; seed <= count; ++seed) {
        CAPTURE(seed);
        Household player(seed);
        for (int visits = 0; visits < 12; ++visits) player.Visit();
        // The phone comes twice: first to send what it has, then to fetch what the tablet and the
        // desk sent after it. The checks below read the phone's documents.
        for (const char* device : {"phone", "tablet", "desk", "phone"}) {
            player.Start(device);
            player.Run(40);
        }
        CHECK(player.Gold() + player.Goods() == 1000 + static_cast<int>(player.Marks()));
        CHECK(player.Waves() == player.furthest);
    }
}
