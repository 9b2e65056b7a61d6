/*
 * Puts single hits on a HittableTarget and checks what is left of its health, what listeners are
 * told and where the HittableTargetManager lists it. A hit goes in through ReceiveHit(), which
 * settles refusal, dodging, absorption and changes to the damage, lowers the health and answers
 * with a HitOutcome. A death fills the health up again and takes the target off the lists until
 * Revive() puts it back. Diary and Witness record the events as text, so that their order can be
 * compared.
 */
#include "Battlefield.h"
#include "Fight.h"
#include "base/Random.h"
#include "combat/Register.h"
#include "combat/TeamSetter.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"
#include <doctest/doctest.h>

TEST_CASE("a hit is weakened and strengthened by what its target is") {
    struct Case {
        const char* what;
        int dodge, reduction;
        bool isResistant, isWeak;
        float health, told;
    };
    // DamageReduction is a percentage: 20 turns 40 into 32, and 150 turns it into -20, which heals
    // but can't lift the health above the maximum of 100. Resistance and weakness don't cancel
    // out; together they leave 15.6 of 40.
    for (const auto& [what, dodge, reduction, isResistant, isWeak, health, told] :
         {Case{"plain", 0, 0, false, false, 60, 40}, Case{"both lists", 0, 0, true, true, 84.4f, 15.6f},
          Case{"armour", 0, 20, false, false, 68, 32},
          Case{"more armour than damage heals", 0, 150, false, false, 100, -20},
          Case{"always dodges", 100, 0, false, false, 100, 0}}) {
        CAPTURE(what);
        Fight fight;
        UnitData bow;
        bow.ConfigId = {7};
        auto& tower = fight.Put<UnitCommon>({});
        tower.UnitData = bow;
        auto& target = fight.Put<HittableTarget>({});
        target.SetMaxHealth(100);
        // Both lists hold the bow's 7 in every case, so HasResistance and HasWeakness alone decide
        // whether they count.
        target.ResistanceUnitKeyList = target.WeaknessUnitKeyList = {3, 7};
        target.HasResistance = isResistant;
        target.HasWeakness = isWeak;
        target.HitDodgeChance = dodge;
        target.DamageReduction = reduction;
        target.Object().SetActive(true);
        auto& diary = fight.Put<Diary>({});
        target.OnGotHit.Add<&Diary::NoteHit>(&diary);
        target.ReceiveHit({.damage = 40, .damagerUnit = tower});
        CHECK(target.HealthRemaining() == doctest::Approx(health));
        CHECK(diary.damage == doctest::Approx(told));

        DestroyNow(tower.Object());  // what it shot still flies
        // The two flags stay as they were, so in the case of both lists the full loss of 40 shows
        // that a destroyed tower matches no list any more.
        target.HitDodgeChance = target.DamageReduction = 0;
        target.SetHealthRemaining(100);
        target.ReceiveHit({.damage = 40, .damagerUnit = tower});
        CHECK(target.HealthRemaining() == 60);
    }
}

TEST_CASE("who dies leaves the field and stands ready for its next life") {
    Fight fight;
    HittableTarget& target = fight.PutTarget({}, 100);
    auto& diary = fight.Put<Diary>({});
    target.OnGotHit.Add<&Diary::NoteHit>(&diary);
    target.OnDied.Add<&Diary::Note>(&diary);
    target.IsInvulnurable = true;
    target.ReceiveHit({.damage = 500});
    CHECK(diary.Read().empty());
    target.IsInvulnurable = false;
    target.ReceiveHit({.damage = 500});
    CHECK(diary.Read() == "500 HittableTarget ");
    CHECK(target.IsAtMaxHealth());
    CHECK(HittableTargetManager::Instance()->EnemyTargets.empty());
    target.Revive();
    CHECK(HittableTargetManager::Instance()->EnemyTargets.size() == 1);

    // NAN compares false with everything, so a health of NAN would never count as used up; it is
    // ignored. Setting the health to -5 doesn't raise OnDied, as the empty diary shows.
    target.SetHealthRemaining(NAN);
    CHECK(target.HealthRemaining() == 100);
    target.SetHealthRemaining(-5);
    target.ReceiveHit({.damage = 1});  // dead already
    CHECK(diary.Read().empty());
}

TEST_CASE("a hit answers what became of it, and tells it before a death") {
    Fight fight;
    HittableTarget& target = fight.PutTarget({}, 100);
    struct Witness : Tracked {
        void OnHit(const HitData& hit, HitOutcome outcome) { told += Text(hit.damage, " ", Printed(outcome), ", "); }
        void OnDeath() { told += "death"; }
        std::string told;
    } witness;
    target.OnHitEvent.Add<&Witness::OnHit>(&witness);
    target.OnDied.Add<&Witness::OnDeath>(&witness);
    target.DamageReduction = 50;
    CHECK(target.ReceiveHit({.damage = 40}) == HitOutcome::Hurt);
    target.HitDodgeChance = 100;
    CHECK(target.ReceiveHit({.damage = 40}) == HitOutcome::Dodged);
    // The dodge chance is still 100, so the answer shows that invulnerability goes before dodging.
    // Neither outcome applies the reduction of 50 percent: listeners are told the whole 40.
    target.IsInvulnurable = true;
    CHECK(target.ReceiveHit({.damage = 40}) == HitOutcome::Refused);
    target.IsInvulnurable = false;
    target.HitDodgeChance = 0;
    CHECK(target.ReceiveHit({.damage = 400}) == HitOutcome::Killed);
    CHECK(witness.told == "20 Hurt, 40 Dodged, 40 Refused, 200 Killed, death");
}

TEST_CASE("an absorber swallows the first hits of towers, and of nobody else") {
    Battlefield field;
    HittableTarget& target = *field.PutEnemy({0, 8}, "Absorber").HittableTarget;
    target.SetMaxHealth(100);
    target.SetHealthRemaining(100);
    SceneObject& offered = field.Root().AddChild("offered");
    offered.SetActive(false);
    UnitData bow;
    auto& tower = offered.Add<UnitCommon>();
    tower.UnitData = bow;
    target.ReceiveHit({.damage = 1});
    target.ReceiveHit({.damage = 1, .damagerUnit = tower, .IgnoreAbsorb = true});
    // The two hits of 1 went through and used up nothing. Of these five, three are swallowed and
    // two hurt, which leaves 100 - 2 - 20 = 78.
    for (int i = 0; i < 5; ++i) target.ReceiveHit({.damage = 10, .damagerUnit = tower});
    CHECK(target.HealthRemaining() == 100 - 2 - 2 * 10);
}

TEST_CASE("a target that changes sides is found on its new one only") {
    Fight fight;
    Content::Open({});
    RegisterCombat();
    Content::Put(
        "Turncoat.json",
        R"({"TeamSetter": {"hittableTargets": ["@"], "hitboxes": ["@"]}, "HittableTarget": {}, "Hitbox": {}})");
    SceneObject& turncoat = Content::Get<TemplateFile>("Turncoat")->Make(fight.Root());
    const auto& manager = *HittableTargetManager::Instance();
    for (const Team team : {Team::Enemy, Team::Player}) {
        turncoat.Get<TeamSetter>()->SetTeam(team);
        CHECK(manager.Targets(team).size() == 1);
        CHECK(manager.Targets(TeamSetter::GetOpponent(team)).empty());
        CHECK(turncoat.Get<Hitbox>()->CollideWith == TeamSetter::GetOpponent(team));
    }
    DestroyNow(turncoat);
    CHECK(manager.HittableTargets.empty());
}
