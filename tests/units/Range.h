/*
 * Sets up a battle with the shipped towers and records the harm done to enemies in it. Tower buys
 * a tower, Stand puts up an enemy with a Dummy listening to its hits, and Fire fills the tower and
 * lets time pass.
 */
#pragma once
#include "base/Random.h"
#include "battle/TestBattle.h"
#include "combat/HittableTarget.h"
#include "skills/RunValues.h"
#include "skills/abilities/BaseAbilityEntity.h"
#include "skills/abilities/UnitAbilityHandler.h"
#include "trial/ProvingGround.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"

// An enemy that stands still, and the harm that it has taken.
struct Dummy : Component {
    // Hits without damage are left out, so a shot that merely sets a status does not count.
    void OnGotHit(const HitData& hit) {
        if (hit.damage > 0) hits.push_back(hit);
    }
    float Damage() const {
        float sum = 0;
        for (const HitData& hit : hits) sum += hit.damage;
        return sum;
    }
    EnemyEntity* operator->() const { return Get<EnemyEntity>(); }
    EnemyEntity& operator*() const { return *Get<EnemyEntity>(); }

    std::vector<HitData> hits;
};

// As the first base of Range it is built before the battle and destroyed after it, so the log also
// catches errors from the battle's own end. The script is cleared so that its numbers do not reach
// the next test.
struct ShippedGame {
    ShippedGame() { OpenShippedGame(); }
    ~ShippedGame() {
        Random::Script({});
        for (size_t i = 0; i < log.lines.size(); ++i)
            if (log.levels[i] == Log::Level::Error) FAIL_CHECK(log.lines[i]);
    }
    Log::Capture log;
};

// The shipped towers in a real battle, without critical hits. Any error in the log fails the test.
struct Range : ShippedGame, ProvingGround {
    explicit Range(int unitLevel = 1) : ProvingGround(unitLevel) {
        RunValues::Current().CritChancePercenet.SetValue(0);
    }

    template <class T = UnitBase> T& Tower(std::string_view kind, int row = 2, int column = 3) {
        // Throws when the tower is not a T, which ends the test.
        return dynamic_cast<T&>(Buy(kind, row, column));
    }
    Dummy& Stand(Vector place, float health = 1e5f, std::string_view kind = "Melee") {
        EnemyEntity& enemy = Put(place, health, kind);
        auto& dummy = enemy.Object().Add<Dummy>();
        enemy.HittableTarget->OnGotHit.Add<&Dummy::OnGotHit>(&dummy);
        return dummy;
    }
    void Fire(UnitBase& tower, float seconds) {
        Fill(tower);
        Play(seconds);
    }
    // One more ability, of the test's own numbers: R"("Ability_TomatoSlow": {"SlowPercentage": 50})".
    BaseAbilityEntity& Teach(UnitBase& tower, std::string_view ability) {
        // The number keeps a second ability from replacing the content of the first.
        const std::string name = Text("Taught", ++_taught);
        Content::Put(name + ".json", Text("{", ability, "}"));
        auto& taught = *Content::Get<TemplateFile>(name)->Make(tower.Object()).Get<BaseAbilityEntity>();
        taught.Init(*tower.UnitCommon);
        tower.UnitCommon->UnitAbilityHandler->AllActiveAbilities.emplace_back(taught);
        return taught;
    }
    template <class T> std::vector<Ref<T>> Out() { return Root().GetAllInChildren<T>(); }  // of their pools

private:
    int _taught = 0;
};
