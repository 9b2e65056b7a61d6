/*
 * Plays shipped enemies through whole battles or on a Range and checks that they don't get stuck
 * and carry nothing over into another life. LetWalk() starts a wave and goes round by round:
 * enemies arrive, CheckNobodyIsIdle() looks at them, and they are killed so that the wave can go
 * on. The later tests put single enemies on a Range, let time run with Play() and fire towers by
 * hand. Living enemies are read through Alive(), which returns the manager's own list and not a
 * copy.
 */
#include "battle/WallManager.h"
#include "combat/Movable.h"
#include "combat/bosses/MinionCaller.h"
#include "config/tables/CampaignTables.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "toolkit/UniqueKey.h"
#include "units/Range.h"

// The shipped enemies, from pool to pool.

static const std::vector<Ref<EnemyEntity>>& Alive() { return EnemyManager::Instance()->AliveEnemyList; }

static void KillFirst(Range& range) {
    // The half second gives a splitter's children time to appear before the next kill.
    Alive().front()->HittableTarget->Die();
    range.Play(0.5f);
}

static void CheckNobodyIsIdle(const std::vector<Ref<EnemyEntity>>& enemies) {
    for (const EnemyEntity& enemy : Living(enemies)) {
        // Only an idle enemy gets past this line, so the check below is there to fail and to print
        // its name and place.
        if (enemy.IsDead || enemy.CanAttack() || enemy.HasLeftRoad()) continue;
        CAPTURE(enemy.Object().name);
        CAPTURE(Printed(enemy.WorldPosition()));
        CHECK(enemy.CanAttack());
    }
}

// A wave of the campaign that meets no tower, only a wall that holds.
static void LetWalk(TestBattle& battle, int waveIndex) {
    REQUIRE(battle.RunUntil(GameState::Shop));
    WaveManager& wave = *WaveManager::Instance();
    wave.SetWaveIndex(waveIndex);
    GameManager::Instance()->OnShopHide();
    WallManager::Instance()->ActivateShield(1e6f);
    while (GameManager::IsInState(GameState::Gameplay)) {
        battle.world.Run(2, 0.05f);
        const auto enemies = Alive();  // what launchers throw later has its own time
        const auto haveArrived = [&] {
            return std::ranges::all_of(enemies, [](const EnemyEntity* enemy) {
                return enemy->IsDead || enemy->CanAttack() || enemy->HasLeftRoad();
            });
        };
        // An empty list counts as arrived, so a pause between spawns costs only the two seconds
        // above. Otherwise the wait ends after 60 seconds at the latest, and whoever is still on
        // the way is reported.
        for (float seconds = 0; seconds < 60 && !haveArrived(); ++seconds) battle.world.Run(1, 0.05f);
        CheckNobodyIsIdle(enemies);
        // Enemies yet to come are part of this number, so it may be larger than the list but not
        // smaller.
        REQUIRE(wave.RemainingEnemyOnCurrentWave >= static_cast<int>(Alive().size()));
        battle.KillAll();
    }
    CHECK(Alive().empty());
}

TEST_CASE("in the waves of every chapter each enemy gets to attack, and each wave ends with its last one") {
    OpenShippedGame();
    const int chapters = static_cast<int>(ConfigManager::GetConfig<ChapterConfigTable>()->Rows().size());
    // Without rows the loop would check nothing and still pass.
    REQUIRE(chapters > 5);
    for (int chapter = 1; chapter < chapters; ++chapter) {
        CAPTURE(chapter);
        TestBattle battle(chapter, chapter % 5);
        SkillTimerManager::Instance()->SetEnabled(false);
        const int last = WaveManager::Instance()->TotalWaveCount() - 1;
        // Two waves stand for the chapter: with 20 waves these are the indexes 9 and 19.
        for (const int wave : {last / 2, last}) {
            CAPTURE(wave);
            LetWalk(battle, wave);
        }
    }
}

TEST_CASE("whoever comes side by side or beside the road gets to attack, too") {
    const std::string cases[] = {"two shooters", "two mages", "a splitter's children", "an ogre's shooter"};
    for (size_t i = 0; i < std::size(cases); ++i) {
        CAPTURE(cases[i]);
        Range range;
        if (i < 2)
            for (const float x : {-0.5f, 0.f}) range.Send({x, 12}, 1e5f, i == 0 ? "Ranged" : "Mage");
        if (i == 2) range.Send({3.9f, 8}, 1e5f, "Splitter");
        if (i == 3)
            REQUIRE(range.Put({3, 9}, 1e5f, "Boss6")
                        .Get<MinionCaller>()
                        ->Call(Ref(Content::Get<TemplateFile>("combat/enemies/Ranged")), {5, 9}));
        // The splitter dies to let its children out, and the boss dies so that the shooter he
        // called is left without him.
        if (i >= 2) KillFirst(range);
        range.Play(30);
        CHECK(!Alive().empty());
        CheckNobodyIsIdle(Alive());
    }
}

TEST_CASE("who comes out of a black hole is still in the same life") {
    Range range;
    UnitBase &hole = range.Tower("BlackHole"), &turret = range.Tower("Turret", 2, 5);
    // The reference follows the counter, while the copy keeps its value from before the splitter
    // came.
    const int& expected = WaveManager::Instance()->RemainingEnemyOnCurrentWave;
    const int others = expected;

    range.Send({0, 9}, 1e5f, "Splitter");
    range.Play(0.5f);
    int kills = 0;
    for (; kills < 2; ++kills) KillFirst(range);
    for (int shot = 0; shot < 4; ++shot) range.Fire(hole, 3);
    for (; !Alive().empty() && kills < 100; ++kills) KillFirst(range);
    // 1 + 2 + 4 = 7: an enemy that began a new life in the hole would disturb this number or the
    // counter.
    CHECK(kills == 7);  // a family of three generations
    CHECK(expected == others);

    const EnemyEntity& absorber = range.Send({0, 10}, 90, "Absorber");
    // An absorber swallows its first hits; if the hole renewed that, 60 shots might not be enough.
    for (int shot = 0; shot < 60 && !absorber.IsDead; ++shot) {
        range.Fill(hole);
        range.Fire(turret, 3);
    }
    CHECK(absorber.IsDead);
}

TEST_CASE("an enemy that is frozen while he is thrown stays frozen where he lands, and then walks on") {
    Range range;
    range.Send({0, 8.5f}, 1e5f, "Launcher");
    while (Alive().size() < 2 && Time::Game() < 60) range.Play(0.02f);
    REQUIRE(Alive().size() == 2);
    EnemyEntity& thrown = *Alive()[1];
    // The 6 seconds outlast the flight: he still stands after 1.7 + 2 = 3.7 and has walked on by
    // 7.7.
    thrown.Freeze(6);
    range.Play(1.7f);
    const float landed = thrown.WorldPosition().y;
    range.Play(2);
    CHECK(thrown.WorldPosition().y == landed);
    range.Play(4);
    CHECK(thrown.WorldPosition().y < landed - 0.1f);
}

TEST_CASE("nothing of an enemy's last life is left in the next one") {
    Range range;
    const UnitBase& tower = range.Tower("Turret");
    const auto kills = [] {
        auto& stats = NakamaManager::GetData<CloudStatsData>();
        stats.SyncGameCacheData();
        return stats.GetStatInt(StatEnum::AllHeroKill);
    };
    EnemyEntity& first = range.Send({0, 8}, 10, "Suicide");
    first.Glued(2);
    first.TakeHit({.damage = 100, .damagerUnit = *tower.UnitCommon});
    range.Play(3.2f);
    // Read after the first death, so that kill is already in it, and only a second one credited to
    // the tower would change it.
    const int before = kills();
    const EnemyEntity& next = range.Send({0, 7}, 10, "Suicide");
    // With another object the checks below would say nothing about leftovers.
    REQUIRE(&next == &first);  // out of the pool
    CHECK_FALSE(next.Movable->IsKinematic);
    range.Play(4);
    CHECK(next.IsDead);  // by itself, at the wall
    CHECK(kills() == before);
}
