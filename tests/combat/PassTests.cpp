/*
 * Runs the passes that bring bullets, hitboxes, scanners and triggers together with targets, in
 * steps of 0.02 seconds. Shoot(), SendHit() and Scan() only ask for something; the next Step()
 * finds who overlaps, deals the damage and raises the events. Listeners kill, revive, end a bullet
 * or send a hit from inside such an event, and the rest of the pass must still reach the right
 * targets. HealthOf() turns the result into one string, in which a target that died reads 100,
 * because death refills its health.
 */
#include "Fight.h"
#include "combat/Attacker.h"
#include <doctest/doctest.h>

static std::string HealthOf(const std::vector<HittableTarget*>& targets) {
    std::string all;
    for (const HittableTarget* target : targets) all += Text(target->HealthRemaining(), ' ');
    return all;
}

TEST_CASE("a bullet goes through as many targets as it may, and hits each once") {
    struct Case {
        int penetration;
        const char* health;
    };
    // A penetration of n allows n + 1 hits: 0 ends the bullet in the first target and 1 in the
    // second. With 5 it has three hits left after the row and lives until its time runs out.
    for (const auto& [penetration, health] : {Case{0, "90 100 100 "}, Case{1, "90 90 100 "}, Case{5, "90 90 90 "}}) {
        Fight fight;
        std::vector<HittableTarget*> row;
        for (const float x : {2.f, 4.f, 6.f}) row.push_back(&fight.PutTarget({x, 0}));
        const RPGBullet& bullet = fight.Shoot({}, {1, 0}, 10, penetration);
        fight.Step(100);
        CHECK(HealthOf(row) == health);
        CHECK(bullet.isAlive == (penetration == 5));
        fight.Step(200);
        CHECK(!bullet.isAlive);  // its time is over
    }
}

TEST_CASE("a bullet turns to the nearest other target that is not paused") {
    Fight fight;
    HittableTarget &first = fight.PutTarget({2, 0}), &paused = fight.PutTarget({2, 2}),
                   &second = fight.PutTarget({2, -3});
    // The paused target is 2 away from the first one and the other is 3 away, so only the pause
    // sends the bullet to the farther one.
    paused.SetPaused(true);
    fight.Shoot({}, {1, 0}, 10, 0, 1);
    fight.Step(100);
    CHECK(HealthOf({&first, &paused, &second}) == "90 100 90 ");
}

TEST_CASE("a bullet in flight can be turned, stopped, switched off or destroyed, and those behind it fly on") {
    struct Case {
        const char* what;
        void (*happen)(RPGBullet&);
        const char* health;
    };
    // The other bullet was shot later and must take 10 from the target below in each case,
    // whatever happens to the one before it. The change comes between two steps, when the bullet
    // is at (1, 0), so a turn upwards there leads to the target at (1, 5).
    for (const auto& [what, happen, health] :
         {Case{"nothing", [](RPGBullet&) {}, "90 100 90 "},
          Case{"turned", [](RPGBullet& bullet) { bullet.StartJourney(Vector{0, 1}); }, "100 90 90 "},
          Case{"stopped", [](RPGBullet& bullet) { bullet.StopSimulation(); }, "100 100 90 "},
          Case{"stopped and sent anew",
               [](RPGBullet& bullet) {
                   bullet.Die();
                   bullet.StartJourney({1, 2}, {1, 3});
               },
               "100 90 90 "},
          Case{"switched off", [](RPGBullet& bullet) { bullet.Object().SetActive(false); }, "100 100 90 "},
          Case{"switched off and on",
               [](RPGBullet& bullet) {
                   bullet.Object().SetActive(false);
                   bullet.Object().SetActive(true);
               },
               "90 100 90 "},
          Case{"destroyed", [](RPGBullet& bullet) { Destroy(bullet.Object()); }, "100 100 90 "}}) {
        CAPTURE(what);
        Fight fight;
        HittableTarget &ahead = fight.PutTarget({5, 0}), &above = fight.PutTarget({1, 5}),
                       &below = fight.PutTarget({0, -5});
        RPGBullet& bullet = fight.Shoot({}, {1, 0});
        fight.Shoot({}, {0, -1});
        fight.Step(10);
        REQUIRE(bullet.WorldPosition().x == doctest::Approx(1));
        happen(bullet);
        fight.Step(100);
        CHECK(HealthOf({&ahead, &above, &below}) == health);
        CHECK(BulletJobHandler::GetBulletsList().empty());
    }
}

TEST_CASE("a bullet that is switched off and on keeps its age") {
    Fight fight;
    RPGBullet& bullet = fight.Shoot({}, {1, 0});  // for five seconds
    // 200 steps are 4 seconds, 45 more make 4.9 and the last 10 make 5.1. With an age that began
    // anew at the switch the bullet would live on to 9.
    fight.Step(200);
    bullet.Object().SetActive(false);
    bullet.Object().SetActive(true);
    fight.Step(45);
    CHECK(bullet.isAlive);
    fight.Step(10);
    CHECK(!bullet.isAlive);
}

struct Catcher : Component {
    void Catch(RPGBullet& bullet, HittableTarget&) { bullet.Die(); }
};

TEST_CASE("a bullet that somebody ends where it hits doesn't ricochet any more") {
    Fight fight;
    HittableTarget &first = fight.PutTarget({2, 0}), &second = fight.PutTarget({2, -3});
    RPGBullet& bullet = fight.Shoot({}, {1, 0}, 10, 0, 1);
    // The target keeps its loss of 10, but the ricochet is decided after this listener has run, so
    // ending the bullet here cancels it.
    bullet.OnCollided.Add<&Catcher::Catch>(&fight.Put<Catcher>({}));
    fight.Step(100);
    CHECK(!bullet.isAlive);
    CHECK(HealthOf({&first, &second}) == "90 100 ");
}

TEST_CASE("of several bullets that reach a target in one step the last one counts, and all are used up") {
    Fight fight;
    HittableTarget& target = fight.PutTarget({2, 0});
    const RPGBullet &first = fight.Shoot({}, {1, 0}, 30), &second = fight.Shoot({}, {1, 0}, 20);
    fight.Step(50);
    // Only the 20 of the bullet shot last is taken off; both together would leave 50.
    CHECK(target.HealthRemaining() == 80);
    CHECK(!first.isAlive);
    CHECK(!second.isAlive);
}

struct Killer : Component {
    void Kill(HittableTarget&) {
        // The victim is cleared before Die() runs, so an event raised by that death finds nothing
        // left to kill.
        if (victim) std::exchange(victim, nullptr)->Die();
    }
    void KillAndRevive(HittableTarget& target) {
        if (!victim || victim == &target) return;
        victim->Die();
        std::exchange(victim, nullptr)->Revive();
    }
    // Without an argument SendHit() deals the damage given before, which the hitbox test relies
    // on.
    void Repeat(HittableTarget&) { Get<Hitbox>()->SendHit(); }
    Ref<HittableTarget> victim;
};

TEST_CASE("hits reach those they were meant for, whoever dies meanwhile") {
    for (const bool isBullet : {true, false}) {
        CAPTURE(isBullet);
        Fight fight;
        std::vector<HittableTarget*> targets;
        for (const float x : {0.f, 3.f, 6.f, 9.f}) targets.push_back(&fight.PutTarget({x, 0}));
        auto& killer = fight.Put<Killer>({});
        killer.victim = targets[0];
        targets[3]->OnDied.Add<&Killer::Kill>(&killer);  // the last in the list is served first
        // Target 3 is served first and dies of 500, which kills target 0 before its own 30 is
        // served. A late hit on target 0 would show as 70 instead of the refilled 100. Targets 1
        // and 2 must get their 10 and 20 although the list has shrunk on both sides of them.
        for (const auto& [target, damage] : {std::pair(1, 10.f), {2, 20.f}, {3, 500.f}, {0, 30.f}}) {
            const Vector place = targets[static_cast<size_t>(target)]->WorldPosition();
            if (isBullet) {
                fight.Shoot(place, {1, 0}, damage);
                continue;
            }
            auto& hitbox = fight.Put<Hitbox>(place);
            hitbox.CollideWith = Team::Enemy;
            hitbox.Object().SetActive(true);
            hitbox.SendHit(damage);
        }
        fight.Step();
        CHECK(HealthOf(targets) == "100 90 80 100 ");
        CHECK(HittableTargetManager::Instance()->EnemyTargets.size() == 2);
    }
}

TEST_CASE("a target that came back to life is not hit by what was meant for its last one") {
    Fight fight;
    HittableTarget &reborn = fight.PutTarget({}), &other = fight.PutTarget({0.2f, 0});
    auto& killer = fight.Put<Killer>({});
    killer.victim = reborn;
    auto& hitbox = fight.Put<Hitbox>({});
    hitbox.CollideWith = Team::Enemy;
    hitbox.Object().SetActive(true);
    hitbox.OnHitSuccess.Add<&Killer::KillAndRevive>(&killer);
    // The target put last goes first, and its hit kills and revives the other one, whose waiting
    // 10 is then dropped although it is alive and in reach again.
    hitbox.SendHit(10);
    fight.Step();
    CHECK(HealthOf({&reborn, &other}) == "100 90 ");
}

TEST_CASE("a hitbox hits everybody once, and one that is sent by its own hit waits for the next pass") {
    Fight fight;
    HittableTarget &first = fight.PutTarget({}), &second = fight.PutTarget({0.5f, 0}),
                   &player = fight.PutTarget({}, 100, Team::Player);
    auto& killer = fight.Put<Killer>({});
    auto& hitbox = killer.Object().Add<Hitbox>();
    killer.Object().Add<RPGCollider>();
    hitbox.CollideWith = Team::Enemy;
    killer.Object().SetActive(true);
    // Two calls before a pass make one hit, so each enemy loses 10 and not 20.
    hitbox.SendHit(10);
    hitbox.SendHit(10);
    fight.Step(3);
    CHECK(HealthOf({&first, &second, &player}) == "90 90 100 ");

    hitbox.OnHitSuccess.Add<&Killer::Repeat>(&killer);
    // Each pass sends the hitbox again for the next one, so three steps take 3 * 10 from 90. Both
    // enemies call Repeat() in a pass, which still makes a single hit.
    hitbox.SendHit(10);
    fight.Step(3);
    CHECK(HealthOf({&first, &second, &player}) == "60 60 100 ");
}

TEST_CASE("an area scanner tells once who is inside, the last one first") {
    Fight fight;
    for (const float x : {0.f, 9.f, 0.5f, -0.5f}) fight.PutTarget({x, 0}).Object().name = Text(x);
    auto& diary = fight.Put<Diary>({});
    auto& scanner = fight.Put<AreaScanner>({});
    scanner.ScanTeam = Team::Enemy;
    scanner.FoundOverlappingTarget.Add<&Diary::Note>(&diary);
    scanner.Object().SetActive(true);
    scanner.Scan();
    fight.Step(3);
    CHECK(diary.text == "-0.5 0.5 0 ");
}

TEST_CASE("a target scanner gives its attackers whoever is closest") {
    Fight fight;
    HittableTarget &far = fight.PutTarget({0.8f, 0}), &near = fight.PutTarget({0.4f, 0});
    auto& scanner = fight.Put<TargetScanner>({});
    auto& attacker = fight.Put<Attacker>({});
    scanner.TargetTypeToScan = Team::Enemy;
    scanner.Attackers = {attacker};
    scanner.Object().SetActive(true);
    fight.Step();
    CHECK(attacker.Target == &near);
    // The attacker loses its target at once, without a step, but the scanner looks again only at
    // the fifth step after its last look.
    near.Object().SetActive(false);
    CHECK(!attacker.Target);
    fight.Step(4);
    CHECK(!attacker.Target);  // it looks every tenth of a second
    fight.Step();
    CHECK(attacker.Target == &far);
    scanner.Object().SetActive(false);
    CHECK(!attacker.Target);
}

TEST_CASE("a trigger tells who comes and who goes, whoever else leaves meanwhile") {
    Fight fight;
    std::vector<HittableTarget*> targets;
    for (const char* name : {"a", "b", "c"}) {
        targets.push_back(&fight.PutTarget({5, 0}));
        targets.back()->Object().name = name;
    }
    auto &entered = fight.Put<Diary>({}), &exited = fight.Put<Diary>({});
    auto& trigger = fight.Put<RPGTrigger>({});
    trigger.ScanTeam = Team::Enemy;
    trigger.EnteredTarget.Add<&Diary::Note>(&entered);
    trigger.ExitedTarget.Add<&Diary::Note>(&exited);
    trigger.Object().SetActive(true);
    const auto step = [&] {
        fight.Step();
        return entered.Read() + "| " + exited.Read();
    };
    CHECK(step() == "| ");
    targets[1]->Object().position = targets[2]->Object().position = {};
    CHECK(step() == "b c | ");
    // Two deaths shift the list while c stays inside; c must be told neither as gone nor as new.
    targets[0]->Die();
    targets[1]->Die();  // whoever dies inside doesn't leave
    CHECK(step() == "| ");
    // Pausing counts as leaving and resuming as coming in again, though c doesn't move.
    trigger.SetPaused(true);
    CHECK(step() == "| c ");
    trigger.SetPaused(false);
    CHECK(step() == "c | ");
    targets[2]->Object().position = {5, 0};
    CHECK(step() == "| c ");
}
