/*
 * Fights short battles with the shipped towers and checks who is harmed, how much, and what is
 * left over. A case builds its own Range, puts enemies on it with Stand, Send or Put, loads a
 * tower with Fill or Charge (Fire also lets time pass) and moves the battle on with Play. What
 * counts is read from the hits a Dummy has collected, from the state of the enemies, and from Out,
 * which finds shots that are switched on. Changes to RunValues must come after the Range is built,
 * because its constructor sets the critical chance to 0. An error in the log fails a case too,
 * when its Range is destroyed.
 */
#include "Range.h"
#include "battle/CoinManager.h"
#include "battle/TimeManager.h"
#include "battle/WallManager.h"
#include "battle/board/GridManager.h"
#include "combat/ExplodeAreaEntity.h"
#include "combat/Movable.h"
#include "combat/RPGBullet.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "render/Camera.h"
#include "render/Painter.h"
#include "toolkit/EzPool.h"
#include "units/data/UnitData.h"
#include "units/towers/AircraftFactory.h"
#include "units/towers/BlackHole.h"
#include "units/towers/Detonator.h"
#include "units/towers/Durian.h"
#include "units/towers/Electric.h"
#include "units/towers/EnergyStorageTurret.h"
#include "units/towers/ExplodingRock.h"
#include "units/towers/FireEntity.h"
#include "units/towers/Freeze.h"
#include "units/towers/Glue.h"
#include "units/towers/HomingMissile.h"
#include "units/towers/Landmine.h"
#include "units/towers/Rebounder.h"
#include "units/towers/StraightBullets.h"

using doctest::Approx;

// A row gives the number of harmful hits and their sum in units of the tower's damage. Molotov's
// 21 hits add up to 4.2, so one of them carries 0.2 of the damage on average, while Electric's 4
// hits carry the whole damage each. A change of tick rate therefore shows in the hits, and a
// change of strength in the sum.
TEST_CASE("one shot at one enemy: how often it is hit, and how hard") {
    struct Case {
        std::string tower;
        size_t hits;
        float shots;  // all of them together, in the tower's damage
    };
    for (const auto& [name, hits, shots] :
         {Case{"HomingMissile", 1, 1}, Case{"Electric", 4, 4}, Case{"Molotov", 21, 4.2f}, Case{"Poison", 7, 2.2f},
          Case{"Freeze", 2, 2}, Case{"ExplodingRock", 4, 1.75f}, Case{"Kunai", 1, 1}, Case{"Katana", 1, 1},
          Case{"Glue", 2, 2}, Case{"RottenTomato", 1, 1}, Case{"Inverter", 1, 1}, Case{"BlackHole", 2, 2},
          Case{"Detonator", 1, 1}, Case{"EnergyStorageTurret", 1, 1}}) {
        CAPTURE(name);
        Range range;
        UnitBase& tower = range.Tower(name);
        Dummy& enemy = range.Stand({0, 7});
        range.Fire(tower, 5);
        CHECK(enemy.hits.size() == hits);
        CHECK(enemy.Damage() == Approx(shots * tower.Damage()));
        // Credit must go to the tower also for harm that comes late, such as burning or clouds,
        // and not just for the direct hit.
        for (const HitData& hit : enemy.hits) CHECK(hit.damagerUnit == tower.UnitCommon);
    }
}

// The chance is set to 100, so an echo is certain for a tower whose table row allows it. The boss
// has 1e8 health to outlast the shots of all kinds, since a tower without an enemy would hold its
// fire.
TEST_CASE("every tower that is said to have an echo fires twice with one") {
    Range range;
    RunValues::Current().DoubleShootChancePercent.SetValue(100);
    range.Stand({0, 7}, 1e8f, "Boss1");
    const auto towers = range.BuyAllKinds();
    for (UnitBase& tower : Living(towers)) {
        if (!tower.UnitData()->ConfigInfo().EchoShot) continue;
        CAPTURE(tower.UnitData()->ConfigId);
        // A new counter for each tower, so the 2 that is expected below is one shot and its echo,
        // not a sum over towers.
        struct Shots : Tracked {
            void Count() { ++count; }
            int count = 0;
        } shots;
        tower.Activated.Add<&Shots::Count>(&shots);
        // Half a second has to be enough for both the shot and its echo.
        range.Fire(tower, 0.5f);
        CHECK(shots.count == 2);
    }
}

// Two fights in one battle. After the first the wave ends with shots in the air, after the second
// the towers are sold under them. Both ways must leave no shots or listeners behind, except mines.
TEST_CASE("every tower is merged to the top, fights on after a wave's end, and is sold with its shots in flight") {
    Range range(20);
    const auto towers = range.BuyAllKinds();
    // One tower for each row of the hero table, so a kind that could not be bought stops the case
    // here instead of going untested.
    REQUIRE(towers.size() == ConfigManager::GetConfig<HeroConfigTable>()->Rows().size());
    // Sixteen new enemies, then steps of half a second with 3 balls for each living tower:
    // fight(4) makes 8 steps, or 24 balls a tower. The towers are looked up anew in each step.
    const auto fight = [&](float seconds) {
        for (int i = 0; i < 16; ++i) range.Send({Random::Between(-3.f, 3.f), Random::Between(5.f, 10.f)}, 2e5f);
        for (; seconds > 0; seconds -= 0.5f) {
            for (UnitBase& tower : Living(towers)) range.Charge(tower, 3);
            range.Play(0.5f);
        }
    };
    for (UnitBase& tower : Living(towers)) {
        // Four merges take a tower from level 1 to 5, where each ability entity of its data has to
        // be active.
        for (int level = 1; level < 5; ++level) range.Merge(tower);
        CHECK(tower.UnitCommon->MergeLevel() == 5);
        CHECK(tower.UnitCommon->UnitAbilityHandler->AllActiveAbilities.size() ==
              tower.UnitData()->AbilityEntities.size());
    }
    fight(4);
    range.EndWave();
    // There is no Play between the wave's end and these checks: the shots must be gone by then,
    // not some time later.
    CHECK(range.Out<Durian>().empty());
    CHECK(range.Out<Rebounder>().empty());
    CHECK(range.Out<ExplodingRockPieces>().empty());
    CHECK(range.Out<Aircraft>().empty());
    CHECK(range.Out<ElectricLine>().empty());
    CHECK(range.Out<FireEntity>().empty());

    range.StartWave();
    fight(3);
    // Makes sure that the sale below happens with many shots in flight; without them the checks
    // after it would prove nothing.
    CHECK(range.Out<BulletBase>().size() > 30);
    for (UnitBase& tower : Living(towers)) range.Sell(tower);
    range.Play(3);
    range.EndWave();
    range.Play(5);
    // A mine may outlast both its wave and its tower. Any other bullet still switched on by now
    // was never given back.
    for (const BulletBase* left : range.Out<BulletBase>()) CHECK(left->Type().name == "Landmine");
    CHECK(range.Out<RPGBullet>().empty());
    CHECK(range.Out<BlackHolePortal>().empty());
    CHECK(range.Out<ExplodeAreaEntity>().empty());
    // Switched-off enemies are looked at too. A shot that stayed subscribed to one would hear of
    // the death in a later life of the same object.
    for (const EnemyEntity* enemy : range.Root().GetAllInChildren<EnemyEntity>(false))
        CHECK(enemy->OnLifeEndEvent.Count() == 0);
}

TEST_CASE("after its waves a board of all kinds has given everything back to its pools, but for mines that wait") {
    Range range(20);
    const auto towers = range.BuyAllKinds();
    // Counts by name the pooled copies that do not hang below their own pool. Mines are left out,
    // because they may wait for as long as nobody comes.
    const auto stillOut = [&] {  // switched on or not
        std::map<std::string, int> counts;
        for (const EzPoolObject* copy : range.Root().GetAllInChildren<EzPoolObject>(false))
            if (copy->pool && copy->Object().Parent() != &copy->pool->Object() && !copy->Get<Landmine>())
                ++counts[copy->Object().name];
        return counts;
    };
    range.EndWave();
    range.Play(4);
    // Some copies may be out even on a quiet board, so the count at rest is the measure, not zero.
    auto atRest = stillOut();

    // The second wave can take up copies that the first gave back, so a faulty return has a chance
    // to show.
    for (int wave = 0; wave < 2; ++wave) {
        range.StartWave();
        for (int i = 0; i < 12; ++i) range.Send({Random::Between(-3.f, 3.f), Random::Between(5.f, 10.f)}, 2e4f);
        for (int i = 0; i < 6; ++i) {
            for (UnitBase& tower : Living(towers)) range.Charge(tower, 3);
            range.Play(0.5f);
        }
        range.EndWave();
    }
    range.Play(8);
    // A name that was not out at rest is read from atRest as 0, so a single copy of it fails. With
    // 2 at rest, 3 afterwards would fail as well.
    for (const auto& [name, count] : stillOut()) CHECK_MESSAGE(count == atRest[name], name);
    // A bullet waiting in its pool may have no listeners left, or its next flight would report to
    // those of the last one.
    for (const BulletBase* bullet : range.Root().GetAllInChildren<BulletBase>(false))
        if (!bullet->Object().IsActive())
            CHECK_MESSAGE(bullet->OnHitSuccess.Count() + bullet->ReturningToPool.Count() == 0, bullet->Object().name);
}

// The wall is first taken down by half of its maximum. One heart of a tenth brings it to 0.6, and
// one charge of the merchant brings 4 coins.
TEST_CASE("the merchant pays, the medic heals and the booster speeds the balls up, on a real board") {
    Range range;
    const float coins = CoinManager::Instance()->CurrentCoinAmount();
    WallManager& wall = *WallManager::Instance();
    wall.AddHealth(-wall.MaxHealth() / 2);
    range.Fill(range.Tower("Merchant", 1, 1));
    range.Fill(range.Tower("Medic", 1, 2));
    // These 3 seconds also give the coins and the heart time to arrive. The boost is still on
    // after them, and off after 4.5.
    range.Fire(range.Tower("BallBooster", 1, 3), 3);
    CHECK(CoinManager::Instance()->CurrentCoinAmount() == Approx(coins + 4));
    CHECK(wall.CurrentHealth() == Approx(0.6f * wall.MaxHealth()));
    CHECK(GridManager::IsBallBoostActive);
    range.Play(1.5f);
    CHECK_FALSE(GridManager::IsBallBoostActive);
}

// The first fire starts at 0 and the second at 1 second. At 3.5 one is left and at 4.5 none, so
// each burns for its own time and the second does not renew the first. Together they do 28, or 14
// for each fire lit with 10.
TEST_CASE("fires add up, last longer with skills, and end with their enemy") {
    Range range;
    Dummy &first = range.Stand({0, 7}), &second = range.Stand({3, 7});
    FireEntity::Ignite(*first, 10);
    range.Play(1);
    FireEntity::Ignite(*first, 10);
    CHECK(first->Status.BurnCount() == 2);
    range.Play(2.5f);
    CHECK(first->Status.BurnCount() == 1);
    range.Play(1);
    CHECK_FALSE(first->IsBurning());
    CHECK(first.Damage() == Approx(28));

    RunValues::Current().SkillDurationValue = 0.4f;
    FireEntity::Ignite(*second, 10);
    // The first enemy has stopped burning, but its death must not put out a fire that has since
    // moved on. All 10 hits on the second show that the fire let go of its former enemy.
    first->HittableTarget->Die();  // its old fire burns on the other one now
    range.Play(5);
    CHECK(second.hits.size() == 10);

    // Lighting a dead enemy has to be without effect, so not even one fire may be out.
    FireEntity::Ignite(*first, 10);
    CHECK(range.Out<FireEntity>().empty());
    FireEntity::Ignite(*second, 10);
    // The enemy goes back while it burns. Its count must fall to 0 and the fire must leave its
    // object, even a switched-off one, or the next enemy made of it would start with a fire
    // attached.
    second->ReturnToPool();
    CHECK(second->Status.BurnCount() == 0);
    CHECK_FALSE(second->Object().GetInChildren<FireEntity>(false));
}

// The shots are of kinds that burst, spread or leave something on the ground. None may harm the
// absorber, and after 4 seconds no bullet may remain either, so swallowing has to end the shot as
// well.
TEST_CASE("an absorber swallows what is thrown at it, and nothing is left behind") {
    for (const std::string name :
         {"Molotov", "Poison", "Glue", "ExplodingRock", "RottenTomato", "EnergyStorageTurret"}) {
        CAPTURE(name);
        Range range;
        Dummy& absorber = range.Stand({0, 7}, 1e5f, "Absorber");
        range.Fire(range.Tower(name), 4);
        CHECK(absorber.hits.empty());
        CHECK(range.Out<BulletBase>().empty());
    }
}

// The wall is at the bottom, so the nearest enemies are those with the smallest y: 5, 6 and 8 are
// hit, 9.5 and 10.5 are not.
TEST_CASE("missiles go for those nearest to the wall, and for another one when theirs is dead") {
    Range range;
    Dummy &low = range.Stand({-3, 5}), &middle = range.Stand({3, 6}), &high = range.Stand({-3, 8});
    Dummy &spared = range.Stand({3, 10.5f}), &heir = range.Stand({0, 9.5f});
    UnitBase& tower = range.Tower("HomingMissile");
    range.Fire(tower, 3);
    for (const Dummy* enemy : {&low, &middle, &high}) CHECK(enemy->hits.size() == 1);
    CHECK(spared.hits.empty());

    // After 0.2 seconds the missiles are on their way. Killing all but the heir leaves them a
    // single enemy to turn to.
    range.Fire(tower, 0.2f);
    for (Dummy* enemy : {&low, &middle, &high, &spared}) (*enemy)->HittableTarget->Die();
    range.Play(3);
    // The count runs from the start of the case, so 3 also shows that the first volley did not
    // touch the heir.
    CHECK(heir.hits.size() == 3);
}

// The enemies stand 1.5 apart, from x -3 to 3. A chain holds four of them, so the fifth is hit
// only once a death has made room.
TEST_CASE("lightning reaches three more, finds a new chain after a death, and lets go of all of them") {
    Range range;
    auto& tower = range.Tower<UnitEntityElectric>("Electric");
    std::vector<Dummy*> row;
    for (int i = 0; i < 5; ++i) row.push_back(&range.Stand({static_cast<float>(i) * 1.5f - 3, 7}));
    const auto hitsOf = [&] {
        std::vector<size_t> hits;
        for (const Dummy* enemy : row) hits.push_back(enemy->hits.size());
        return hits;
    };
    range.Fire(tower, 1.1f);
    CHECK(hitsOf() == std::vector<size_t>{2, 2, 2, 2, 0});
    range.Fill(tower);
    CHECK(tower.IsReady());  // it waits for the discharge to end
    (*row[0])->HittableTarget->Die();
    range.Play(2);
    // The dead one keeps its 2 hits, the next three have 2 more, and the last joins the new chain
    // for these 2.
    CHECK(hitsOf() == std::vector<size_t>{2, 4, 4, 4, 2});
    CHECK_FALSE(tower.IsDischarging());
    // The chain listens for the deaths of those it holds. Nobody may be listened to after the
    // discharge, neither the dead one nor those that were still in the chain at its end.
    for (const Dummy* enemy : row) CHECK((*enemy)->OnLifeEndEvent.Count() == 0);

    tower.CanSpreadBurn = tower.CanSpreadFreeze = true;
    // One enemy burns and another is frozen, while the last has neither. Both must reach it
    // through the lightning.
    FireEntity::Ignite(**row[2], 1);
    (*row[3])->Freeze(5);
    // A ball is enough here, since the tower was filled during the discharge and kept that charge.
    range.Charge(tower);
    range.Play(0.6f);
    CHECK((*row[4])->IsBurning());
    CHECK((*row[4])->HasStatus(StatusEffects::Frozen));
}

TEST_CASE("ice lasts by level and merges, within limits, and the frozen are not frozen again") {
    Range range(5);
    auto& tower = range.Tower<UnitEntityFreeze>("Freeze");
    const float stat = tower.UnitData()->GetStat(StatType::Duration)->GetCurrentValue(5);
    CHECK(tower.IceDuration() == Approx(stat));
    range.Merge(tower);
    RunValues::Current().SkillDurationValue = 0.5f;
    // The second merge level adds a quarter and the skill a half, and they are multiplied: 1.25 *
    // 1.5 = 1.875 times the stat.
    CHECK(tower.IceDuration() == Approx(stat * 1.25f * 1.5f));

    Dummy& enemy = range.Stand({0, 5});
    const size_t listeners = enemy->OnFrozenStateChangeEvent.Count();
    range.Fire(tower, 1);
    CHECK(enemy->HasStatus(StatusEffects::Frozen));
    // The second shot comes 1 second after the first, at a frozen enemy. With D for the duration,
    // the check falls at D + 0.6: ice from the first shot is over if it set in within 0.6 seconds,
    // but ice renewed by the second would still hold.
    range.Fire(tower, tower.IceDuration() - 0.4f);
    CHECK_FALSE(enemy->HasStatus(StatusEffects::Frozen));
    // The ice must take back its listener when it melts, or they would pile up with each freezing.
    CHECK(enemy->OnFrozenStateChangeEvent.Count() == listeners);
}

// The boss draws the shot but may not be glued himself. The tower is fired just once, so its very
// first puddle has to last as long as the stat of level 20 says.
TEST_CASE("glue holds a latecomer only until it dries, lasts by level from the first puddle on, and spares bosses") {
    Range range(20);
    UnitBase& tower = range.Tower("Glue");
    const float seconds = tower.UnitData()->GetStat(StatType::Duration)->GetCurrentValue(20);
    Dummy& boss = range.Stand({0, 7}, 1e6f, "Boss1");
    // That is 0.1 seconds less than the duration. The latecomer is then glued 0.8 seconds later
    // and free another 0.35 later. Had he been given a full duration of his own, he would still be
    // held.
    range.Fire(tower, 0.9f + seconds - 1);
    Dummy& late = range.Stand({0.5f, 6.5f});
    range.Play(0.8f);
    CHECK(late->HasStatus(StatusEffects::Glued));
    CHECK_FALSE(boss->HasStatus(StatusEffects::Glued));
    range.Play(0.35f);
    CHECK_FALSE(late->HasStatus(StatusEffects::Glued));
}

TEST_CASE("tomatoes take an attack down to half of what this life began with, and the turned mend the wall") {
    Range range;
    Dummy& enemy = range.Stand({0, 7});
    UnitBase& tomato = range.Tower("RottenTomato");
    // An attack of three tomatoes' worth makes the steps easy to follow: the first takes it from 3
    // to 2, or 2/3. The second would leave 1/3 but is stopped at 1/2, and the third changes
    // nothing. A limit taken from the current attack would go on falling.
    const float full = 3 * tomato.Damage();
    enemy->AttackSystem->Initialize(full);
    for (const float share : {2.f / 3, 0.5f, 0.5f}) {
        range.Fire(tomato, 1.2f);
        CHECK(enemy->AttackSystem->CurrentDamage == Approx(share * full));
    }
    range.Fire(range.Tower("Inverter", 1, 1), 5);
    CHECK(enemy->HasStatus(StatusEffects::Inverted));
    range.Play(1);
    CHECK_FALSE(enemy->HasStatus(StatusEffects::Inverted));
}

// Of three enemies close together, the caught one is carried up, the stunned one takes triple
// damage, and the frozen one stays where it is.
TEST_CASE("a portal drops those it catches at the top, also when its tower is sold, and they walk again") {
    Range range;
    auto& tower = range.Tower<UnitEntityBlackHole>("BlackHole");
    tower.AllowRepeatingCritical = tower.AllowStatusExtraDamage = true;
    tower.StatusEffects = StatusEffects::Stunned;
    tower.StatusEffectDamageMultiplier = 3;
    Dummy &caught = range.Stand({0, 5}), &stunned = range.Stand({0.9f, 5.1f}), &frozen = range.Stand({-0.9f, 5.4f});
    stunned->Stun(1.5f);
    frozen->Freeze(3);
    range.Fire(tower, 2.5f);
    CHECK(caught->WorldPosition().y > 10);
    CHECK(caught->Object().scale == Vector{1, 1, 1});
    CHECK(stunned.Damage() == Approx(3 * tower.Damage()));
    CHECK(caught.hits.back().damage == Approx(tower.Damage()));
    CHECK(frozen->WorldPosition().y < 6);
    // The chance of a critical hit is 0 in a Range, so this one comes from the portal having had
    // the enemy before. The frozen one was not caught and gets a plain hit.
    CHECK(tower.ChargeFor(*caught, {}).damageType == DamageType::Critical);
    CHECK(tower.ChargeFor(*frozen, {}).damageType == DamageType::Default);
    caught->HittableTarget->Die();
    // A death strikes the enemy off the tower's list, so that its next life does not begin as one
    // already caught.
    CHECK_FALSE(tower.ContainsInEnemyList(*caught));

    frozen->HittableTarget->Die();
    EnemyEntity& walker = range.Send({0, 5}, 1e5f);
    range.Fill(tower);
    while (!walker.Movable->IsPaused()) range.Play(0.02f);
    // The walker's movement has just been paused by the portal. With the tower gone, it must still
    // be set down at the top and its movement resumed, or it would hang there for good.
    range.Sell(tower);
    range.Play(1.5f);
    const float height = walker.WorldPosition().y;
    CHECK(height > 10);
    range.Play(1);
    CHECK(walker.WorldPosition().y < height - 0.3f);
}

TEST_CASE("mines wait over waves, lock their tower, and go off without it") {
    Range range;
    auto& tower = range.Tower<UnitEntityLandmine>("Landmine");
    tower.MaxActiveMine = 2;
    tower.BurnChance = tower.StunChance = 100;
    // The last ball is held back until the random numbers are scripted, so that the balls before
    // it cannot use them up. An across of 0 lays the mine on the left, 1 on the right.
    const auto lay = [&](float across) {
        range.Charge(tower, static_cast<int>(tower.FillCount()) - 1);
        Random::Script({across, 0.5f});
        range.Charge(tower);
    };
    lay(0);
    lay(1);
    // Two mines are the limit set above, so this filling may not lay a third.
    range.Fill(tower);
    range.EndWave();
    range.StartWave();
    REQUIRE(range.Out<Landmine>().size() == 2);
    CHECK_FALSE(tower.CanFill);

    Dummy& left = range.Stand({-3, 5.8f});
    // The mine has been set off but has not yet done harm, and the tower can already be filled
    // again.
    range.Play(0.6f);
    CHECK(left.hits.empty());
    CHECK(tower.CanFill);
    range.Play(0.3f);
    CHECK(left.hits.size() == 1);
    // Burning and stunning both have a chance of 100, yet burning is the one status found.
    CHECK(left->Status.GetActiveStatusEffects() == std::vector{StatusEffects::Burning});
    range.Play(2.2f);
    CHECK(range.Out<Landmine>().size() == 1);

    range.Sell(tower);
    Dummy& right = range.Stand({3, 5.8f});
    range.Play(1);
    REQUIRE(right.hits.size() == 1);
    // The harm is still done after the sale, but the hit names no tower.
    CHECK_FALSE(right.hits[0].damagerUnit);
}

// Three enemies burn and the last is stunned as well, which gives 3 + 1 = 4 explosions. Enemies
// that went off again and again for the same reason would raise the count.
TEST_CASE("in a chain of explosions each enemy goes off once for each reason") {
    Range range;
    auto& tower = range.Tower<UnitEntityDetonator>("Detonator");
    tower.ExplodeBurningEnemies = tower.ExplodedStunnedEnemies = tower.ShatterFrozenEnemies = true;
    std::vector<Dummy*> row;
    for (int i = 0; i < 3; ++i) {
        row.push_back(&range.Stand({static_cast<float>(i) * 1.2f, 7}));
        (*row.back())->Status.SetBurnCount(1);
    }
    (*row[2])->Stun(5);
    range.Fill(tower);
    while (range.Out<ExplodeAreaEntity>().empty()) range.Play(0.02f);
    // Comes only after the first explosion, next to the last of the row, so the chain has to reach
    // it.
    Dummy& frozen = range.Stand({3.6f, 7});
    frozen->Freeze(5);
    range.Play(0.2f);
    CHECK(range.Out<ExplodeAreaEntity>().size() == 4);
    CHECK((*row[2])->IsDead);
    CHECK(frozen->IsDead);
    CHECK_FALSE((*row[1])->IsDead);
}

TEST_CASE("a marked enemy takes its neighbours along") {
    Range range;
    UnitBase& tower = range.Tower("Detonator");
    Dummy& marked = range.Stand({0, 7});
    range.Fire(tower, 1);
    // Placed after the shot has landed, so its only harm can come from the marked enemy's death.
    Dummy& neighbour = range.Stand({1, 7});
    marked->HittableTarget->Die();
    range.Play(0.1f);
    CHECK(neighbour.Damage() == Approx(tower.Damage()));
}

TEST_CASE("a durian splats at its sixth bounce, and no late return cuts its next flight short") {
    Range range;
    UnitBase& tower = range.Tower("Durian");
    range.Fill(tower);
    const Ref<Durian> durian = range.Out<Durian>().at(0);
    int bounces = 0;
    for (Vector last; durian->Object().FindChild("Body")->IsActive(); range.Play(0.02f)) {
        // The exchange stores the new velocity and yields the old one, so a bounce is counted
        // once, however many steps lie between two of them.
        bounces += std::exchange(last, durian->LastVelocity()) != durian->LastVelocity();
        // Stops the case when the durian gets past the sides, as it might then never splat and the
        // loop would not end.
        REQUIRE(std::abs(durian->WorldPosition().x) < 5.5f);
    }
    CHECK(bounces == 5);
    // Raised directly, so that the splatted durian hears of a wave's end while the battle goes on.
    // Whatever return is still due must not stop the same durian in its next flight.
    GameManager::OnWaveEndEvent.Raise(0);
    range.Fire(tower, 2);
    CHECK(durian->IsRunning());
}

TEST_CASE("blades start evenly apart, hit whom they pass, and are gone after twenty seconds") {
    Range range;
    auto& tower = range.Tower<UnitEntityRebounder>("Rebounder");
    Dummy& enemy = range.Stand({0, 6});
    range.Fire(tower, 4);
    const auto blades = range.Out<Rebounder>();
    REQUIRE(blades.size() == 2);
    // Two blades on opposite sides at equal distance have the tower as their middle. Any other
    // spacing would move it away.
    const Vector middle = (blades[0]->WorldPosition() + blades[1]->WorldPosition()) / 2;
    CHECK((middle - tower.WorldPosition()).Length() < 0.1f);
    range.Play(16.2f);
    CHECK_FALSE(enemy.hits.empty());
    CHECK(range.Out<Rebounder>().empty());
}

// Without pieces the rock's own hit is the only harm. A chance of 200 percent makes it critical
// twice, and the factors are multiplied: 1.2 * 1.2 = 1.44, not 1.4.
TEST_CASE("a rock may be critical twice") {
    Range range;
    auto& tower = range.Tower<UnitEntityExplodingRock>("ExplodingRock");
    tower.SetPieceCount(0);
    RunValues::Current().CritChancePercenet.SetValue(200);
    Dummy& enemy = range.Stand({0, 7});
    range.Fire(tower, 2);
    CHECK(enemy.Damage() == Approx(1.2f * 1.2f * tower.Damage()));
}

TEST_CASE("a held rocket grows with each ball up to the table's end, and the next one starts anew") {
    Range range;
    UnitBase& tower = range.Tower("EnergyStorageTurret");
    range.Fire(tower, 3);  // at nobody
    CHECK(tower.IsReady());
    CHECK(range.Out<Rocket>().empty());

    Dummy& enemy = range.Stand({0, 7});
    // Charges until a rocket is held, adds the given number of balls, waits for it to hit, and
    // returns how many times the tower's damage it did.
    const auto factorWith = [&](int balls) {
        while (range.Out<Rocket>().empty()) range.Charge(tower);
        range.Charge(tower, balls);
        range.Play(5.2f);
        return enemy.hits.back().damage / tower.Damage();
    };
    const auto& steps = *Content::Get<EnergyStorageTurretFillData>("units/shots/RocketSteps");
    const auto& table = steps.EnergyStorageTurretFills;
    // Far more balls than the table has rows: the growth must stop at the last one.
    CHECK(factorWith(99) == Approx(table.back().DamageAddValue));
    CHECK(factorWith(0) == Approx(1));
    RunValues::Current().EnergyStorage_FillCount = 2;
    // A filling of 2 uses the second row, index 1, and one more ball the third. A number below the
    // table's start gives the first row.
    CHECK(factorWith(0) == Approx(table[1].DamageAddValue));  // a head start
    CHECK(factorWith(1) == Approx(table[2].DamageAddValue));
    CHECK(steps.GetFillData(-1).DamageAddValue == table[0].DamageAddValue);
    RunValues::Current().EnergyStorage_CriticalHitChance = 101;
    CHECK(factorWith(0) == Approx(1.2f * table[1].DamageAddValue));
}

// The towers take turns as low, high, low, and the merge gives them different tiers. A copy that
// comes back from a pool with the last tower's colour would be noticed.
TEST_CASE("both halves of a split bullet have the colour of the tower that fired it") {
    Range range;
    RunValues::Current().BulletSplitChancePercent.SetValue(100);
    UnitBase &high = range.Tower("Turret", 2, 3), &low = range.Tower("Turret", 3, 3);
    range.Merge(high);
    range.Stand({0, 7});
    for (UnitBase* tower : {&low, &high, &low}) {
        range.Fill(*tower);
        for (int step = 0; step < 300 && range.Out<RPGBullet>().size() < 2; ++step) range.Run(0.01f, 0.01f);
        const auto halves = range.Out<RPGBullet>();
        REQUIRE(halves.size() >= 2);
        for (const RPGBullet* half : halves)
            CHECK(Printed(half->trailRenderer->from) == Printed(tower->UnitCommon->GetCurrentTierColor()));
        // Lets the bullets go home, so that the next round does not find this tower's among them.
        range.Play(3);
    }
}

TEST_CASE("planes and their rings grow with the factory's level, and with skills") {
    struct Case {
        int level;
        size_t planes, bullets;
        float damage;
    };
    // The levels lie where something changes: the ring grows between 4 and 5, there is a second
    // plane at 13, and more damage at 15. The bullets are those of one plane with the skill's
    // added, so level 13 fires 2 * 7 = 14.
    for (const auto [level, planes, bullets, damage] :
         {Case{4, 1, 5, 1}, Case{5, 1, 7, 1}, Case{13, 2, 7, 1}, Case{15, 2, 7, 1.5f}}) {
        CAPTURE(level);
        Range range(level);
        UnitBase& tower = range.Tower("AircraftFactory");
        range.Fill(tower);
        CHECK(range.Out<Aircraft>().empty());  // nobody to fly to

        RunValues::Current().Aircraft_BulletCountAddValue = 1;
        RunValues::Current().Aircraft_CriticalHitChance = 101;
        Dummy& enemy = range.Stand({0, 7}, 1e6f, "Boss1");
        range.Fill(tower);
        CHECK(range.Out<Aircraft>().size() == planes);
        while (range.Out<AircraftBullet>().empty()) range.Play(0.02f);
        CHECK(range.Out<AircraftBullet>().size() == planes * bullets);
        CHECK(range.Out<AircraftBullet>()[0]->Damage == Approx(damage * tower.Damage()));
        range.Play(1);
        CHECK(enemy.hits.at(0).damageType == DamageType::Critical);
        range.Play(5);
        CHECK(range.Out<Aircraft>().empty());
    }
}

TEST_CASE("a plane's bullet that can split does so once, to both sides") {
    Range range;
    // The bullet may go through enemies, so it flies on after splitting, while its halves come
    // from a pool of their own with plain pellets.
    Content::Put("Splitting.json", R"({"template": "units/shots/Pellet",
        "AircraftBullet": {"canSplit": true, "penetrateValue": 3, "splitBulletPool": "@Halves"},
        "children": [{"name": "Halves", "EzPool": {"poolObject": ["units/shots/Pellet"]}}]})");
    Content::Put("Gun.json",
                 R"({"position": [0, 5], "EzPool": {"poolObject": ["Splitting"]}, "Kunai": {"Damage": 1}})");
    SceneObject& gun = Content::Get<TemplateFile>("Gun")->Make(range.Root());
    range.Stand({0, 6});
    AircraftBullet::Fire(*gun.Get<EzPool>(), *gun.Get<Kunai>(), {0, 1});
    while (range.Out<AircraftBullet>().size() == 1) range.Play(0.02f);
    std::vector<float> headings;
    for (const AircraftBullet* bullet : range.Out<AircraftBullet>())
        headings.push_back(std::round(EZMath::Heading(bullet->rpgBullet->TravelDirection)));
    // The bullet itself keeps its heading of 90 degrees and the halves leave 15 to either side.
    // More than three would mean that it split again.
    CHECK(headings == std::vector<float>{90, 75, 105});
}

// The second round can reuse the first explosion from its pool. The places are 5 apart across and
// the clip reaches 2 to each side, so smoke left at the old place would draw no triangles.
TEST_CASE("the smoke of an explosion rises where it explodes") {
    Range range;
    for (const Vector place : {Vector{2, 7}, Vector{-3, 9}}) {
        EnemyEntity& enemy = range.Put(place, 10);
        enemy.MarkToExplodeOnDeath(1, 1, false, {});
        enemy.HittableTarget->Die();
        range.Play(0.1f);
        const auto explosions = range.Out<ExplodeAreaEntity>();
        REQUIRE(explosions.size() == 1);
        Painter painter;  // draws what is to be seen around that place
        painter.PushPlacement({ScreenSize * 0.5f - place});
        painter.PushClip({place.x - 2, place.y - 2, place.x + 2, place.y + 2});
        explosions[0]->Object().FindChild("Smoke")->Get<ParticleEffect>()->Draw(painter);
        CHECK(painter.TriangleCount() > 0);
        range.Play(2);
    }
}

// Compares what the tower is told with what the boss suffers. Five volleys with at least 20
// touches make 4 bullets for each, and a touch without harm would leave the numbers unequal.
// Double speed makes this harder.
TEST_CASE("each of the multi-shooter's bullets that touches a boss hurts him, wherever he stands") {
    struct Touches : Tracked {
        void Count() { ++count; }
        size_t count = 0;
    };
    for (const Vector place : {Vector{0, 7}, {-2.5f, 8.5f}, {3, 7.5f}}) {
        CAPTURE(place.x);
        // Declared before the range, so it outlives the tower that calls it.
        Touches touches;
        Range range;
        TimeManager::Instance()->SetDoubleSpeedState(true);
        UnitBase& tower = range.Tower("MultiShooter");
        tower.UnitCommon->OnHitEnemyEvent.Add<&Touches::Count>(&touches);
        const Dummy& boss = range.Stand(place, 1e6f, "Boss1");
        for (int volley = 0; volley < 5; ++volley) range.Fire(tower, 2);
        CHECK(touches.count >= 20);
        CHECK(boss.hits.size() == touches.count);
    }
}

TEST_CASE("no blade flies in the shop, however late it was thrown") {
    Range range;
    RunValues::Current().DoubleShootChancePercent.SetValue(100);
    range.Fire(range.Tower("Rebounder"), 0.1f);
    // After 0.1 seconds the first blades are out but the echo is not. It falls due when the wave
    // is over and must not throw any.
    range.EndWave();  // the shot's echo is still to come
    range.Play(1);
    CHECK(GameManager::IsInState(GameState::Shop));
    CHECK(range.Out<Rebounder>().empty());
}

TEST_CASE("a cloud that slows nobody leaves another tower's slowing alone") {
    Range range;
    UnitBase& tower = range.Tower("Poison");
    const Dummy& enemy = range.Stand({0, 7});
    range.Fire(tower, 0.5f);
    // The slowing arrives while the cloud is there. A cloud that set the speed back to normal,
    // although it slows nobody itself, would bring the multiplier to 1.
    enemy->MovementSpeedMultiply(10, 0.5f);
    range.Play(2);
    CHECK(enemy->Status.SpeedMultiplier() == 0.5f);
}
