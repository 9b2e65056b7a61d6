#include "TestIdle.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "store/Preferences.h"

constexpr double Minute = TestIdle::Minute, Hour = TestGame::Hour;

static int GoldFor(float rate, int minutes) { return static_cast<int>(static_cast<float>(minutes * 60) * rate / 60); }
static int Cycles() { return OfflineSystemManager::Instance().GetOfflineTimeCount(); }

TEST_CASE("a board earns by whole cycles up to the cap while the game is closed, and pays them once") {
    struct Case {
        double away;
        int paidMinutes;
        bool mayRearrange;
    };
    for (const Case& absence : {Case{55 * Minute, 30, true}, Case{3 * Hour, 180, true}, Case{9 * Hour, 480, false},
                                Case{14 * TestGame::Day, 480, false}}) {
        CAPTURE(absence.away);
        DataFolder::DeleteAll();
        TestIdle idle;
        const float rate = idle.StartWithOneTower();
        idle.Reopen(absence.away);
        CHECK(idle.IsRunning());
        CHECK(idle.Towers() == 1);
        CHECK(idle.Rate() == doctest::Approx(rate));
        CHECK(idle.Shows("Rearrange", 0.1f) == absence.mayRearrange);
        CHECK(idle.Claim() == GoldFor(rate, absence.paidMinutes));

        const int gold = idle.Gold();
        idle.Reopen(Hour);  // closed while the rewards turn up
        CHECK(idle.Gold() == gold);
        CHECK(!idle.IsRunning());
        CHECK(idle.Towers() == 0);
        CHECK(!OfflineSystemManager::Instance().Claim());
    }
}

TEST_CASE("the idle board pays what it shows, also when its towers strengthen each other") {
    Opening player = TestIdle::Player(4);
    player.save["CloudUnitData"] = R"({"ut_lc": true, "ut_d": {"8": {"unit_lv": 20, "unit_uk": true}}})";
    TestIdle idle(player);
    idle.Place(0, 3, 3);
    idle.Place(2, 3, 4);
    idle.Run(0.5f);
    const float shown = idle.Rate();
    CHECK(idle.Start() == doctest::Approx(shown));
}

TEST_CASE("the damage to the idle board's target counts among the player's, and the target stands") {
    TestIdle idle;
    EnemyEntity& target = *EnemyManager::Instance()->AliveEnemyList.at(0);
    auto& stats = NakamaManager::GetData<CloudStatsData>();
    CloudStatsData::ClearGameCache();
    target.TakeHit({.damage = 1000});
    stats.SyncGameCacheData();
    CHECK(stats.GetStatInt(StatEnum::AllHeroDamage) == 1000);
    CHECK(target.CanMove());
}

TEST_CASE("a board without damage doesn't start, and a claim before the first cycle leaves the run alone") {
    TestIdle idle;
    idle.Place(0, 3, 2);  // far from the road
    idle.Tap("START");
    CHECK(!idle.IsRunning());
    idle.Tap("Reset");
    idle.Run(1);
    idle.StartWithOneTower();
    idle.Pass(29 * Minute);
    CHECK(idle.Claim() == 0);
    CHECK(idle.IsRunning());
    CHECK(idle.Shows("Next gold in 00:59"));
    idle.Pass(Minute);
    CHECK(idle.Claim() > 0);
}

TEST_CASE("rearranging keeps what the old board has earned, and draws its goods only once") {
    TestIdle idle;
    const float slow = idle.StartWithOneTower();
    idle.Pass(2 * Hour);
    idle.Tap("Rearrange");
    idle.Run(1);
    idle.Place(2, 2, 6);
    idle.Place(1, 3, 5);
    idle.Move(*idle.Offer(2), *GridManager::Instance()->At(2, 4));
    const float fast = idle.Start();
    REQUIRE(fast != slow);
    const std::string banked = Preferences::GetText("MyDictKey");
    idle.Tap("Rearrange");
    idle.Start();
    CHECK(Preferences::GetText("MyDictKey") == banked);

    auto goods = OfflineSystemData::PendingRewards();
    const int gems = ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple);
    SUBCASE("at once") {
        CHECK(idle.Claim() == GoldFor(slow, 120));
        CHECK(ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple) - gems == goods[ResourceType::Gem_Purple]);
    }
    SUBCASE("at the cap") {
        idle.Reopen(7 * Hour);
        CHECK(idle.Claim() == GoldFor(slow, 120) + GoldFor(fast, 360));
    }
    CHECK(OfflineSystemData::PendingRewards().IsEmpty());
}

TEST_CASE("who is still rearranging at the cap can start the board and claim it; who leaves keeps the old one") {
    TestIdle idle;
    const float rate = idle.StartWithOneTower();
    idle.Tap("Rearrange");
    idle.Pass(9 * Hour);
    SUBCASE("start") {
        idle.Run(1);
        idle.Start();
    }
    SUBCASE("leave") {
        idle.Tap("Reset");
        idle.Reopen(0);
        CHECK(idle.Towers() == 1);
    }
    CHECK(idle.Claim() == GoldFor(rate, 480));
}

TEST_CASE("a run keeps its board over midnight, and its claim brings the new day's") {
    Opening late = TestIdle::Player();
    late.clock = {2027, 1, 6, 23};
    TestIdle idle(late);
    const float rate = idle.StartWithOneTower();
    idle.Reopen(2 * Hour);
    CHECK(idle.Shows("Wednesday's Weave"));
    CHECK(!idle.Shows("Rearrange", 0.1f));
    CHECK(idle.Claim() == GoldFor(rate, 120));
    idle.Tap("Collect");
    CHECK(idle.Shows("Thursday's Thunder"));
    CHECK(idle.Towers() == 0);
    CHECK(GridManager::Instance()->BallSpawnCell()->Column == 7);
}

TEST_CASE("a clock that is set back takes nothing away, and its hours are not paid twice") {
    TestIdle idle;
    const float rate = idle.StartWithOneTower();
    idle.Reopen(3 * Hour);
    idle.Reopen(-5 * Hour);
    CHECK(idle.Claim() == GoldFor(rate, 180));
    idle.Tap("Collect");
    idle.Run(1);
    idle.StartWithOneTower();
    idle.Reopen(5 * Hour);
    CHECK(Cycles() == 0);
}

TEST_CASE("a clock that was a year ahead for an evening stops neither the board nor its week") {
    constexpr double Year = 364 * TestGame::Day;
    TestIdle idle;
    idle.StartWithOneTower();
    idle.Reopen(Year);
    idle.Claim();
    idle.Tap("Collect");
    idle.Run(1);
    const float rate = idle.StartWithOneTower();
    idle.Reopen(-Year);
    idle.Reopen(Hour);
    CHECK(idle.Claim() == GoldFor(rate, 60));
    idle.Tap("Collect");
    idle.Reopen(TestGame::Day);
    CHECK(idle.Shows("Thursday's Thunder"));
}

TEST_CASE("pending rewards that can't be read count as none") {
    TestIdle idle;
    const float rate = idle.StartWithOneTower();
    Preferences::SetText("MyDictKey", "{\"Coin_Gold\": [");
    idle.Reopen(Hour);
    CHECK(idle.Claim() == GoldFor(rate, 60));
}
