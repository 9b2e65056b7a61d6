#include <doctest/doctest.h>
#include "Fight.h"
#include "combat/Combat.h"
#include "combat/TeamSetter.h"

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

    target.SetHealthRemaining(NAN);
    CHECK(target.HealthRemaining() == 100);
    target.SetHealthRemaining(-5);
    target.ReceiveHit({.damage = 1});    // dead already
    CHECK(diary.Read().empty());
}

TEST_CASE("a target that changes sides is found on its new one only") {
    Fight fight;
    Content::Open({});
    RegisterCombat();
    Content::Put("Turncoat.json", R"({"TeamSetter": {"hittableTargets": ["@"], "hitboxes": ["@"]}, "HittableTarget": {}, "Hitbox": {}})");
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
