/*
 * Drives attackers and hitters in a small world by fixed frames and checks what they do and in
 * which order. The auto-attacker tests hang one AttackLog on the events of an attacker pair, so
 * that a string tells the course of an attack. The hitter tests look at the health of targets or
 * at a Diary instead.
 */
#include "Fight.h"
#include "combat/Attacker.h"
#include "combat/AutoHitSender.h"
#include "combat/Register.h"
#include <doctest/doctest.h>

struct AttackLog : Component {
    void Note(HittableTarget*, char sign) { text += sign; }
    std::string text;
};

// Builds the pair and switches the object on only when both components are on it. In the log, w is
// a wind-up, a an attack, r the recovery, c the cooldown and s a stop.
static AutoAttacker& PutAttacker(Fight& fight, AttackLog& log) {
    auto& attacker = fight.Put<Attacker>({});
    auto& automatic = attacker.Object().Add<AutoAttacker>();
    attacker.Object().SetActive(true);
    automatic.WindingUp.Add<&AttackLog::Note>(&log, 'w');
    attacker.Attacked.Add<&AttackLog::Note>(&log, 'a');
    automatic.Recovered.Add<&AttackLog::Note>(&log, 'r');
    automatic.CoolingDown.Add<&AttackLog::Note>(&log, 'c');
    automatic.Stopped.Add<&AttackLog::Note>(&log, 's');
    return automatic;
}

TEST_CASE("an auto-attacker winds up once for each burst, and stops when it would strike nobody") {
    Fight fight;
    auto& log = fight.Put<AttackLog>({});
    AutoAttacker& automatic = PutAttacker(fight, log);
    automatic.BurstCount = 3;
    automatic.CooldownDuration = 1;
    Attacker& attacker = *automatic.Get<Attacker>();
    attacker.AssignTarget(&fight.PutTarget({1, 0}));
    fight.Run(2.5f, 0.05f);
    // One wind-up, then attack and recovery three times for the burst of 3, then the cooldown.
    CHECK(log.text == "wararar"
                      "c");
    // The pause falls into the cooldown of 1 second, and 5 seconds of it bring no new wind-up.
    automatic.SetPaused(true);
    fight.Run(5, 0.05f);
    CHECK(log.text == "wararar"
                      "c");
    automatic.SetPaused(false);
    fight.Run(1.2f, 0.05f);
    attacker.AssignTarget(nullptr);  // in the middle of the next wind-up
    CHECK(log.text == "wararar"
                      "cw");
    fight.Run(1, 0.05f);
    CHECK(log.text == "wararar"
                      "cws");
}

TEST_CASE("an auto-attacker that was switched off attacks again afterwards") {
    Fight fight;
    auto& log = fight.Put<AttackLog>({});
    AutoAttacker& automatic = PutAttacker(fight, log);
    HittableTarget& target = fight.PutTarget({1, 0});
    automatic.Get<Attacker>()->AssignTarget(&target);
    fight.Run(0.2f, 0.05f);
    automatic.Object().SetActive(false);
    fight.Frame(0.05f);
    automatic.Object().SetActive(true);
    automatic.Get<Attacker>()->AssignTarget(&target);
    fight.Run(0.8f, 0.05f);
    // The first wind-up never gets to its attack: switching off ends it with s, and a new one
    // starts from w.
    CHECK(log.text == "wswa");
}

TEST_CASE("a melee hitter holds its hitboxes out towards its target") {
    Fight fight;
    Content::Open({});
    RegisterCombat();
    Content::Put(
        "Fighter.json",
        R"({"MeleeHitter": {"hitboxes": ["@Fist"], "CritChance": 200, "CritDamageMultiply": 3, "HitData": {"damage": 5}},
        "children": [{"name": "Fist", "Hitbox": {"CollideWith": "Enemy"}, "RPGCollider": {}}]})");
    auto& fighter = *Content::Get<TemplateFile>("Fighter")->Make(fight.Root()).Get<MeleeHitter>();
    HittableTarget &near = fight.PutTarget({1, 0}), &behind = fight.PutTarget({-1, 0});
    auto& diary = fight.Put<Diary>({});
    near.OnGotHit.Add<&Diary::NoteHit>(&diary);
    fighter.OnAttackSuccess.Add<&Diary::Note>(&diary);
    fighter.AssignTarget(&near);
    fighter.Attack();
    CHECK(fighter.Object().FindChild("Fist")->WorldPosition() == Vector{0.5f, 0});
    fight.Frame(0.01f);
    // A crit chance of 200 percent is certain, so the damage of 5 is tripled to 15.
    CHECK(diary.Read() == "15 HittableTarget ");
    CHECK(behind.IsAtMaxHealth());
}

TEST_CASE("a repeating hitter that is switched off sends nothing") {
    Fight fight;
    HittableTarget& target = fight.PutTarget({});
    auto& hitbox = fight.Put<Hitbox>({});
    hitbox.Object().SetActive(true);
    auto& sender = fight.Put<AutoHitSender>({});
    sender.Hitbox = hitbox;
    sender.HitData.damage = 10;
    sender.IntervalRandomDelay = 0;
    sender.Object().SetActive(true);
    fight.Run(0.25f, 0.05f);
    CHECK(target.IsAtMaxHealth());
    fight.Run(0.5f, 0.05f);
    CHECK(target.HealthRemaining() == 80);
    // The hitbox is another object and stays on, so it is the sender alone that must stop.
    sender.Object().SetActive(false);
    fight.Run(1, 0.05f);
    CHECK(target.HealthRemaining() == 80);
}
