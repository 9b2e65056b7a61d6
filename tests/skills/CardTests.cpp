/*
 * Holds each card's text against what it measurably does in a running battle. A table row pairs a
 * skill with words of its text, a measurement and the expected change; CheckPromise measures,
 * takes the card, lets the battle run and measures again. The rows of a table share one battle, so
 * each change comes on top of the cards taken before it, and the order of the rows matters. Deeds
 * adds measurements that must first cause something, such as a merge or a rocket. The later cases
 * look at single kinds of towers, the skill table, guarantees, promotions in flight and what is
 * left after a run.
 */
#include "SkillBattle.h"
#include "battle/CoinManager.h"
#include "battle/board/Ball.h"
#include "battle/board/BallConfig.h"
#include "battle/shop/LuckSystem.h"
#include "skills/commanders/GameplayCommanderManager.h"
#include "trial/ProvingGround.h"
#include "units/MergableItem.h"
#include "units/towers/AircraftFactory.h"
#include "units/towers/EnergyStorageTurret.h"

namespace {
constexpr int Bomb = 2;

// How many of a thousand tries succeed.
float PercentOf(const std::function<bool()>& succeeds) {
    int count = 0;
    for (int i = 0; i < 1000; ++i) count += succeeds();
    // Gives percent in steps of 0.1: 120 successes are 12.0. At a chance of 12% a thousand
    // independent tries scatter by about one point, which is why rows that roll dice allow 3.
    return static_cast<float>(count) / 10;
}

struct Promise {
    int skill;
    const char* words;  // of its card
    // Runs once before and once after the card is taken. It may act on the battle, so it has to
    // clear away what would disturb the second run or the rows that follow.
    std::function<double()> measure;
    // The change is the difference between the two measurements, not the final value, and is
    // negative where a card lowers something. The tolerance has the unit of the measurement.
    double change, tolerance = 0.01;
};
constexpr size_t PromisesOfDeeds = 9;  // they have a battle of their own, which no other card disturbs

void CheckPromise(SkillBattle& battle, const Promise& promise) {
    CAPTURE(promise.skill);
    CHECK(WithoutTags(battle.Skill(promise.skill).GetDescription()).find(promise.words) != std::string::npos);
    // Must be read before Take, as some cards work at once.
    const double before = promise.measure();
    battle.Take(promise.skill);
    battle.Run(2);  // lights and coins arrive
    const double change = promise.measure() - before;
    CAPTURE(change);
    CHECK(std::abs(change - promise.change) <= promise.tolerance);
}

// Does things in a battle and sees what comes of them. Its towers stand beside the board, where no ball charges them.
struct Deeds : SkillBattle {
    // With no critical chance to begin with, the percentages start at zero and no lucky critical
    // hit falsifies the damage factor of a rocket.
    Deeds() : SkillBattle(System::Plain) { RunValues::Current().CritChancePercenet.SetValue(0); }

    template <class Shot> std::vector<Ref<Shot>> Flying() { return GetWorld().Root().GetAllInChildren<Shot>(); }
    // Fails the whole test case if the event doesn't come within the limit, so callers may rely on
    // it having happened.
    float SecondsUntil(const std::function<bool()>& hasCome) {
        const double start = Time::Real();
        REQUIRE(RunUntil(hasCome, 10));
        return static_cast<float>(Time::Real() - start);
    }
    // Charges the tower by letting the ball pass again and again. The loop also ends once an
    // aircraft is flying, so a tower that launches one as it fills isn't charged any further.
    UnitBase& FullTower(std::string_view kind) {
        UnitBase& tower = ProvingGround::Buy(kind);
        while (!tower.IsReady() && Flying<Aircraft>().empty()) tower.OnPassthrough(ball);
        return tower;
    }

    int CoinsOfAMerge() {
        const int before = CoinManager::Instance()->CurrentCoinAmount();
        ProvingGround::Merge(*PutTower(Bomb).UnitBase);
        // The coins need time to reach the account; read at once, the difference would miss them.
        Run(2);
        return CoinManager::Instance()->CurrentCoinAmount() - before;
    }
    float ExperienceOfAKill() {
        SkillTimerManager& bar = *SkillTimerManager::Instance();
        const float before = bar.CurrentExp();
        // The bar is enabled for this one kill only, so nothing that happens between two
        // measurements adds experience. The row multiplies by 100: a change of 20 is 0.2 more for
        // a kill.
        bar.SetEnabled(true);
        Kill(1);
        bar.SetEnabled(false);
        return bar.CurrentExp() - before;
    }
    float HealingOfAThousandHits() {
        EnemyEntity& enemy = PutDummy();
        // Starting this low leaves room for the healing: at 3% a thousand hits bring about 30,
        // which the row divides by 10 to get back to 3.
        Wall().SetCurrentHealthByForce(10);
        for (int hits = 0; hits < 1000; ++hits) enemy.HittableTarget->ReceiveHit({.damage = 1});
        enemy.RemoveEnemy();
        Run(2);
        return Wall().CurrentHealth() - 10;
    }

    // The time runs from the launch to the first damage, and the damage is a multiple of what the
    // tower's Damage returns.
    struct RocketShot {
        float criticalPercent, seconds, damageFactor;
    };
    RocketShot FireRocket() {  // with one ball in it
        EnemyEntity& enemy = PutDummy();
        UnitBase& tower = FullTower("EnergyStorageTurret");
        // The tower is full already; this further ball sets off the rocket, which the next line
        // expects to find in the air.
        tower.OnPassthrough(ball);
        const Rocket& rocket = *Flying<Rocket>().at(0);
        // Braced initialisers are evaluated from left to right, and this needs it: the critical
        // chance is asked while the rocket still flies, then the wait lasts until it hits, and
        // only then is there damage to divide. IsCritical has to roll anew on each call, or one
        // rocket could yield only 0 or 100 percent.
        const RocketShot shot{.criticalPercent = PercentOf([&] { return rocket.IsCritical(); }),
                              .seconds = SecondsUntil([&] { return Lost(enemy) > 0; }),
                              .damageFactor = Lost(enemy) / tower.Damage()};
        Clear(tower, enemy);
        return shot;
    }

    struct Ring {
        size_t bullets;
        float criticalPercent, secondsToNext;
    };
    Ring FireRing() {
        EnemyEntity& enemy = PutDummy();
        UnitBase& tower = FullTower("AircraftFactory");
        size_t flying = 0;
        // Compares the number of bullets with that of the previous call and keeps the new one. It
        // is true only at the moment of a rise: from 0 to 8 it reports a shot, at 8 again it
        // doesn't. Bullets that vanish lower the count without being taken for a shot.
        const auto hasFired = [&] {
            const size_t before = std::exchange(flying, Flying<AircraftBullet>().size());
            return flying > before;
        };
        SecondsUntil(hasFired);
        const AircraftBullet& bullet = *Flying<AircraftBullet>().at(0);
        // The order counts here, too: flying holds the size of the first ring only until the last
        // initialiser calls hasFired again and overwrites it.
        const Ring ring{.bullets = flying,
                        .criticalPercent = PercentOf([&] { return bullet.IsCritical(); }),
                        .secondsToNext = SecondsUntil(hasFired)};
        Clear(tower, enemy);
        return ring;
    }

    // The enemy goes first, so that the tower finds no target while the last shots run out. A shot
    // left over would be the one that at(0) picks in the next measurement.
    void Clear(UnitBase& tower, EnemyEntity& enemy) {
        enemy.RemoveEnemy();
        Run(3.5f);  // all shots are back in their pools
        ProvingGround::Sell(tower);
    }

    // Initialised after the base class, whose world it needs. The world owns the ball; this is
    // only a reference.
    Ball& ball = GetWorld().Root().AddChild("Ball").Add<Ball>();
};

// Commander 1 is unlocked and selected, because the row of card 25 reads the
// GameplayCommanderManager.
Opening WithCommander() {
    return {.chapter = 3,
            .save = {{"CloudCommanderData", R"({"cmd_d": {"1": {"cmd_d_lc": true}}})"},
                     {"CloudCommanderSelectedData", R"({"cmd_s": 1})"}}};
}
}

TEST_CASE("every card does what its text promises") {
    SkillBattle battle(System::Plain, WithCommander());
    SuperChestManager::Instance().StopDropping();
    const UnitCommon& tower = battle.PutTower(Bomb);
    PlacableItem& bouncer = InGameShopLogic::Instance()->SpawnPlaceableItem(
        Template<PlacableItem>(Content::Get<TemplateFile>("battle/BouncerLeftUp")));
    battle.Place(bouncer);
    SkillChoiceManager& skills = battle.Skills();

    // Taken before any card, and so is the base speed below. All percentages refer to this start:
    // +60% after +10% must add 60 points, where a product of the two would add 66.
    const float baseDamage = tower.UnitBase->GetDamage(1);
    const auto damagePercent = [&] { return 100 * tower.UnitBase->GetDamage(1) / baseDamage; };
    const auto ballSpeed = [&] { return BallConfig::Instance().SpeedIn(*tower.PlacableItem->MyCell, 0); };
    const float baseSpeed = ballSpeed();
    const auto ballSpeedPercent = [&] { return 100 * ballSpeed() / baseSpeed; };
    // Removes the enemy again after the measurement, so none stays behind to be hit or to reach
    // the wall during later rows.
    const auto ofEnemy = [&](const char* kind, const std::function<float(EnemyEntity&)>& measure) {
        EnemyEntity& enemy = battle.PutEnemy({0, 9}, kind);
        const float value = measure(enemy);
        enemy.RemoveEnemy();
        return value;
    };
    // A guarantee ends a while after a hit.
    const auto settled = [&](float (*chance)(const UnitCommon*)) {
        // Only the hit matters here; the returned 0 is thrown away. Without it a guarantee would
        // go on, and the chance would read 100 instead of the lasting share that the card
        // promises.
        ofEnemy("Melee", [](EnemyEntity& enemy) {
            enemy.HittableTarget->ReceiveHit({.damage = 1});
            return 0.f;
        });
        battle.Run(3.1f);
        return chance(&tower);
    };
    const auto obstacles = [] {
        // Counts inner cells whose block is no PlacableItem, so towers and the bouncer are left
        // out.
        return std::ranges::count_if(GridManager::Instance()->AllCells, [](const Cell* cell) {
            return !cell->isBoundingCell && cell->CellBlock && !cell->CellBlock->Get<PlacableItem>();
        });
    };
    // The board has further towers in its ice.
    const auto towersWith = [](auto property, auto value) {
        // The card may pick any tower on the board, so all are counted instead of watching the one
        // that was placed. std::invoke takes a pointer to a member function as well as one to a
        // data member.
        return std::ranges::count(
            GridManager::Instance()->Pieces(BlockType::Unit), value,
            [&](const PlacableItem* tower) { return std::invoke(property, tower->Get<UnitCommon>()); });
    };
    const auto promotedTowers = [&] { return towersWith(&UnitCommon::MergeLevel, 2); };
    const auto rapidTowers = [&] { return towersWith(&UnitCommon::IsInstaShootActive, true); };
    const auto wallHealsIn = [&](float seconds) {
        const float before = battle.Wall().CurrentHealth();
        battle.Run(seconds);
        return battle.Wall().CurrentHealth() - before;
    };

    // The obstacle card stands first because it is measured before the wave. A new row can shift
    // what later ones find, for instance the health of the wall or its maximum.
    const Promise promises[]{
        {6, "An obstacle", obstacles, -1},
        {1, "1 more ball", [] { return GridManager::Instance()->BallCount; }, 1},
        {2, "9%", ballSpeedPercent, 9.25, 0.3},
        {24, "slower", ballSpeedPercent, -3.7, 0.1},
        {4, "a level", promotedTowers, 1},
        {11, "a level", [&] { return bouncer.MergableItem->Level(); }, 1},
        {5, "10 s", rapidTowers, 1},
        {14, "8 s", [] { return GridManager::IsBallBoostActive; }, 1},
        {18, "+10%", damagePercent, 10},
        {7, "+60%", damagePercent, 60},
        {9, "+5%", [&] { return UnitValues::GetCriticalChance(&tower); }, 5},
        {10, "+25%", [&] { return 100 * tower.UnitBase->CriticalDamage() / tower.UnitBase->Damage(); }, 25},
        {8, "+12%", [&] { return settled(UnitValues::GetBulletSplitChance); }, 12},
        {13, "+15%", [&] { return settled(UnitValues::GetDoubleShootChance); }, 15},
        {31, "+12%", [&] { return settled(UnitValues::GetRicochetChance); }, 12},
        {12, "+10%", [&] { return PercentOf([&] { return UnitValues::CheckDoubleDeparturet(Bomb); }); }, 10, 3},
        {16, "25%", [&] { return tower.UnitBase->FillCount(); }, -1},
        {33, "12%", [] { return 100 * UnitValues::RangeBonus(Bomb); }, 12},
        {32, "35%", [] { return 100 * UnitValues::DurationBonus(Bomb); }, 35},
        {37, "30%", [&] { return battle.Wall().CurrentHealth(); }, 30},
        {21, "2% every 4 s", [&] { return wallHealsIn(4); }, 2},
        {19, "25", [&] { return battle.Wall().MaxHealth(); }, 25},
        {22, "+40%",
         [&] {
             return ofEnemy("Boss1", [&](EnemyEntity& boss) {
                 EnemyEntity& small = battle.PutEnemy({3, 9});
                 const float before = battle.Lost(boss);  // the towers may have seen him
                 // Both take the same 1000, so whatever multiplies damage to everybody cancels out
                 // in the quotient. Equal losses give 100, and the card has to add 40.
                 for (EnemyEntity* enemy : {&boss, &small}) enemy->HittableTarget->ReceiveHit({.damage = 1000});
                 const float percent = 100 * (battle.Lost(boss) - before) / battle.Lost(small);
                 // The surrounding ofEnemy removes only the boss.
                 small.RemoveEnemy();
                 return percent;
             });
         },
         40},
        {20, "8%",
         [&] {
             return ofEnemy("Melee", [](EnemyEntity& enemy) { return 100 * enemy.Movable->Speed / enemy.UsingSpeed; });
         },
         -8},
        {17, "+10%", [] { return PercentOf(LuckSystem::IsLucky); }, 10, 3},
        {38, "+8%",
         [&] {
             return PercentOf([&] {
                 // Set anew for each try, so that health is still 50 afterwards only if this very
                 // hit did nothing. The share of such tries is the chance to be spared.
                 battle.Wall().SetCurrentHealthByForce(50);
                 battle.Wall().OnTakeDamage(1, {});
                 return battle.Wall().CurrentHealth() == 50;
             });
         },
         8, 3},
        {23, "10 s", [&] { return battle.Wall().IsShieldActive(); }, 1},
        {26, "30 coins", [] { return CoinManager::Instance()->CurrentCoinAmount(); }, 30},
        {25, "2 times", [] { return GameplayCommanderManager::Instance()->AllowPerWave; }, 1},
    };
    // Every card needs a row in one of the two tables: a card that is added to the configuration
    // without one fails here.
    CHECK(std::size(promises) + PromisesOfDeeds == skills.SkillConfig->SkillDataList.size());
    for (const Promise& promise : promises) {
        if (&promise == &promises[1]) {  // not before: in a wave the balls break obstacles, too
            battle.Fight();
            // Leaves room below the maximum of 100: the card that gives 30 reaches 70, and the
            // slow healing isn't cut off either.
            battle.Wall().SetCurrentHealthByForce(40);
        }
        CheckPromise(battle, promise);
    }

    // The prices of the bargains, and the end of the last stand.
    CHECK(battle.Wall().MaxHealth() == Approx(125 * 0.85));
    battle.EndWave();
    // The 60% of card 7 lasted for the wave only. What stays is the 10% of card 18, less the 10%
    // that another card costs.
    CHECK(UnitValues::GetDamageMultiplier(&tower) == Approx(1.1 - 0.1));
    // Nine seconds would hold two steps of the healing every 4 s; outside a wave none may come.
    CHECK(wallHealsIn(9) == 0);
}

TEST_CASE("cards keep what they promise of merges, kills, hits, rockets and planes") {
    Deeds battle;
    // Card 28 follows the other rocket cards on purpose: once rockets can be critical, the damage
    // factor of card 29 would no longer be steady.
    const Promise promises[]{
        {15, "3 coins", [&] { return battle.CoinsOfAMerge(); }, 3},
        {27, "+20%", [&] { return 100 * battle.ExperienceOfAKill(); }, 20},
        {3, "+3%", [&] { return battle.HealingOfAThousandHits() / 10; }, 3, 1.5},
        {29, "+1 charge", [&] { return battle.FireRocket().damageFactor; }, 0.2},
        {30, "1 s", [&] { return battle.FireRocket().seconds; }, 1, 0.05},
        {28, "+12%", [&] { return battle.FireRocket().criticalPercent; }, 12, 3},
        {36, "+1", [&] { return battle.FireRing().bullets; }, 1},
        {34, "0.2 s", [&] { return battle.FireRing().secondsToNext; }, -0.2, 0.05},
        {35, "+12%", [&] { return battle.FireRing().criticalPercent; }, 12, 3},
    };
    CHECK(std::size(promises) == PromisesOfDeeds);
    for (const Promise& promise : promises) {
        if (&promise == &promises[1]) battle.Fight();  // not before: in a wave the balls earn coins, too
        CheckPromise(battle, promise);
    }
}

TEST_CASE("a tower's card changes that kind alone, and every such card changes something") {
    SkillBattle battle;
    SkillChoiceManager& skills = battle.Skills();
    const UnitCommon &bomb = battle.PutTower(Bomb), &turret = battle.PutTower(1);
    const auto values = [&](const UnitCommon& unit) {
        const int hero = unit.UnitData->ConfigId;
        // A snapshot that is compared exactly, so the last value, which comes from dice, is
        // reduced to whether the chance exists at all: 12.3% becomes 0.123 and is rounded up to 1,
        // while 0 stays 0.
        return std::vector<float>{unit.UnitBase->Damage(),
                                  UnitValues::GetCriticalChance(&unit),
                                  UnitValues::GetCriticalDamage(&unit),
                                  unit.UnitBase->FillCount(),
                                  UnitValues::GetDoubleShootChance(&unit),
                                  UnitValues::RangeBonus(hero),
                                  std::ceil(PercentOf([&] { return UnitValues::CheckDoubleDeparturet(hero); }) / 100)};
    };
    const auto untouched = values(turret);
    for (const SkillDataConfig& row : ConfigManager::GetConfig<SkillDataConfigTable>()->Rows()) {
        if (row.HeroId != Bomb) continue;
        CAPTURE(row.Id);
        // Read anew for each card, so every single one has to change something and can't hide
        // behind an earlier one.
        const auto before = values(bomb);
        const AilableSkill option = battle.Option(row.Id, SkillQualityEnum::Epic);
        skills.ChoseSkill(&option);
        CHECK(values(bomb) != before);
    }
    CHECK(values(turret) == untouched);
    CHECK(UnitValues::GetDamageMultiplier(&bomb) == Approx(1.4));
    // Without a tower only what holds for all of them counts, and the bomb's cards must not show
    // there.
    CHECK(UnitValues::GetDamageMultiplier(nullptr) == 1);
}

TEST_CASE("the table promises no tower what it can't do") {
    TestGame game({.chapter = 3});
    std::map<int, int> rowsOf;
    for (const SkillDataConfig& row : ConfigManager::GetConfig<SkillDataConfigTable>()->Rows()) {
        CAPTURE(row.Id);
        // These three effects are looked up by the kind of tower, so a row for all towers would
        // have no effect.
        const bool isReadByKindOnly = row.SkillId == SkillNumbers::DoubledChargeChance ||
                                      row.SkillId == SkillNumbers::SavedCharge ||
                                      row.SkillId == SkillNumbers::WiderRange;
        if (IsGeneralSkill(row.HeroId)) {
            CHECK(!isReadByKindOnly);
            continue;
        }
        ++rowsOf[row.HeroId];
        const HeroConfig& hero = *ConfigManager::FindRow<HeroConfigTable>(row.HeroId);
        if (row.SkillId == SkillNumbers::EchoChance) CHECK(hero.EchoShot);
        if (row.SkillId == SkillNumbers::SplitChance) CHECK(hero.SplitBullet);
        if (row.SkillId == SkillNumbers::RicochetChance) CHECK(hero.Ricochet);
        if (row.SkillId != SkillNumbers::SavedCharge) continue;
        // A saving in percent has to amount to at least one whole charge: 25% of 4 charges gives
        // 100 and passes, 25% of 3 gives 75 and fails. Empty columns are skipped, and of the
        // others the first value is checked.
        for (const auto* column : {&row.ValueWeight1, &row.ValueWeight2, &row.ValueWeight3, &row.ValueWeight4})
            if (!column->empty()) CHECK(column->front() * hero.FillCount >= 100);
    }
    // The index operator creates a 0 for a hero without rows, so he fails here rather than being
    // passed over.
    for (const HeroConfig& hero : ConfigManager::GetConfig<HeroConfigTable>()->Rows()) CHECK(rowsOf[hero.Id] >= 2);
}

TEST_CASE("an emergency's card comes more often once an enemy is near the wall, and not before") {
    SkillBattle battle;
    battle.Fight();
    EnemyEntity& enemy = battle.PutDummy({0, 11});
    const auto isOffered = [&] {
        Random::Script({0.6f});  // between the card's own chance and the raised one
        const bool isOffered = battle.Skill(5).IsAvailable();
        // An empty script ends the prescribed number, and the battle goes on with its usual ones.
        Random::Script({});
        return isOffered;
    };
    CHECK(!isOffered());
    enemy.Object().SetWorldPosition({0, enemy.targetPosition});
    CHECK(isOffered());
}

TEST_CASE("a guarantee is certain until somebody is hit; a second one beside it leaves the highest chance") {
    SkillBattle battle(System::Plain);
    battle.Fight();
    SkillChoiceManager& skills = battle.Skills();
    skills.ActivateSkillById({31, 31, 13});
    CHECK(PercentOf([&] { return UnitValues::RollRicochet(nullptr) && UnitValues::RollDoubleShot(nullptr); }) == 100);
    battle.Run(4);
    // The two guarantees end differently. After 4 seconds the double shot is down to the lasting
    // 15 of its card, while the ricochet waits for a hit, however long that takes.
    CHECK(UnitValues::GetRicochetChance(nullptr) == 100);  // nobody has been hit yet
    CHECK(UnitValues::GetDoubleShootChance(nullptr) == 15);

    battle.PutEnemy({0, 9}).HittableTarget->ReceiveHit({.damage = 1});
    battle.Run(1.1f);
    // The hit has ended the guarantee: 60 is left, neither the 100 from before nor the 24 that two
    // times 12 would make.
    CHECK(UnitValues::GetRicochetChance(nullptr) == 60);
}

TEST_CASE("nothing of one run's skills reaches the next") {
    SkillBattle battle(System::Plain);
    // The values as text allow one comparison for all that is written, including fields that are
    // added later.
    const std::string fresh = WriteJson(RunValues::Current());
    battle.Fight();
    for (const SkillDataBase* skill : battle.Skills().SkillConfig->SkillDataList)
        battle.Skills().ActivateSkill(skill->UniqueKey);
    for (int pick = 0; pick < 20; ++pick) battle.Skills().ActivateSkillById({20});
    // Card 20 has been activated 21 times by now. At 8 points each the speed would fall below
    // zero, but it stops at a tenth.
    CHECK(RunValues::Current().EnemyMoveSpeedMultiplier == Approx(0.1));
    GameManager::Instance()->OnRetreat();
    battle.Open("Lobby");
    CHECK(WriteJson(RunValues::Current()) == fresh);

    battle.Enter();
    battle.Fight();
    battle.Wall().SetCurrentHealthByForce(40);
    battle.PutEnemy({0, 9}).HittableTarget->ReceiveHit({.damage = 1});
    battle.Run(5);
    // Neither the healing over time nor the healing by hits may be left: 5 seconds and a hit would
    // give both a chance.
    CHECK(battle.Wall().CurrentHealth() == 40);
    battle.EndWave();
    CHECK(WriteJson(RunValues::Current()) == fresh);
    CHECK(battle.Skill(9).CurrentStack == 0);
}

TEST_CASE("each flight keeps its own target, and leaves one alone that is gone or at its top") {
    SkillBattle battle(System::Plain);
    const UnitCommon& first = battle.PutTower(1);
    // Chosen while the first tower is alone on the board, so the light can only be meant for that
    // one.
    battle.Offer(4);
    battle.ChooseCard(0);
    const UnitCommon& second = battle.PutTower(Bomb);
    // Asking whether the card is available may draw a target again. Twenty draws with two towers
    // present would show if that redirected the light already in flight.
    for (int draws = 0; draws < 20; ++draws) battle.Skill(4).IsAvailable();
    CHECK(first.MergeLevel() == 1);  // the light is on its way

    // Each subcase runs the whole test case from the start, so every one has its own light in
    // flight, and the check at the end holds for all three.
    SUBCASE("it arrives") {
        battle.Run(2);
        CHECK(first.MergeLevel() == 2);
    }
    SUBCASE("its target has grown meanwhile") {
        first.MergableItem->SetLevel(5);
        battle.Run(2);
        CHECK(first.MergeLevel() == 5);
    }
    SUBCASE("its target was sold") {
        Destroy(first.Object());
        battle.Run(2);
    }
    CHECK(second.MergeLevel() == 1);
}

TEST_CASE("a promotion that is taken in the open shop outlives the game") {
    SkillBattle battle(System::Plain);
    battle.PutTower(1);
    battle.Take(4);
    battle.Run(2);
    battle.CarryOn();
    // The board is asked again, as the tower placed above belongs to the game that has ended.
    CHECK(GridManager::Instance()->Pieces(BlockType::Unit).at(0)->MergableItem->Level() == 2);
}
