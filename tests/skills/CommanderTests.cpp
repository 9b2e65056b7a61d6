/*
 * Follows the commanders from the save to the strike. With writes a save in which one of them is
 * unlocked and selected; TestGame opens such saves for the takeover, the lobby and the upgrades,
 * and CommanderBattle for what happens in a fight. There the order is Fight, Charge by kills,
 * Release by the button, then Run until the effect can be seen. Several cases read the expected
 * damage from the live ability, so they hold when the configuration is tuned.
 */
#include "SkillBattle.h"
#include "rewards/ResourceManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudCommanderData.h"
#include "skills/collection/CommanderDataManager.h"
#include "skills/commanders/CommanderAbilities.h"
#include "skills/commanders/GameplayCommanderManager.h"
#include "skills/screens/CommanderUnlockRoot.h"
#include "store/Preferences.h"
#include "store/SaveStore.h"

namespace {
constexpr int Wren = 1, Bram = 2, Tilly = 3;
using Commanders = CommanderDataManager;

// The id appears twice: as the selection and as the key of the record with level and cards.
// Everything else is left to the defaults of the game.
Opening With(int commander, int level = 1, int cards = 0) {
    return {.chapter = 3,
            .save = {{"CloudCommanderSelectedData", Text(R"({"cmd_s": )", commander, "}")},
                     {"CloudCommanderData", Text(R"({"cmd_d": {")", commander, R"(": {"cmd_d_lc": true, "cmd_d_lv": )",
                                                 level, R"(, "cmd_d_cn": )", cards, "}}}")}}};
}

struct CommanderBattle : SkillBattle {
    explicit CommanderBattle(Opening opening) : SkillBattle(System::Plain, std::move(opening)) {}
    static GameplayCommanderManager& Button() { return *GameplayCommanderManager::Instance(); }
    // The cast to a reference throws if the selected commander has another ability, so a wrong
    // opening shows at once.
    template <class Ability> static Ability& AbilityAs() { return dynamic_cast<Ability&>(*Button().Ability()); }
    // Starts counting at the missing kills: Charge(1) stops one short of the required number,
    // Charge() fills up.
    void Charge(int missingKills = 0) {
        for (int kills = missingKills; kills < Commanders::GetSelectedCommanderData()->RequiredKillCount; ++kills)
            Kill();
    }
    void Release() {
        // Goes through the button as a player would. Where a test calls OnActivate instead, it
        // asks whether the manager itself refuses.
        Tap("Release");
        Run(0.1f);
    }
};

CommanderSaveInfo Old(int id, int level, int cards, bool isUnlocked, bool isSelected = false) {
    return {
        .commanderId = id, .levelNo = level, .isSelected = isSelected, .isUnlock = isUnlocked, .selfCardCount = cards};
}
}

TEST_CASE("an older version's commanders are taken over once, merged with those whose ids they replaced") {
    TestGame game({.chapter = 1});
    ConfigManager::GetConfig<CommanderConfigTable>()->ParseConfigure(
        "1,A,0,0,0,1,,,1493733939\n2,B,9,9,0,1,,,-1264289112\n3,C,9,9,0,1,,,-1016541305\n4,D,0,0,50,2,,,4\n");
    // Two of these entries end up in record 1 and two in record 3, while 77 matches no commander
    // and is dropped.
    SaveStore::Save(
        "CommanderSaveDataKey",
        std::vector{Old(323011394, 4, 5, true), Old(1493733939, 2, 3, true), Old(1032006095, 3, 7, true, true),
                    Old(-1016541305, 1, 1, false), Old(1404767778, 6, 2, false), Old(77, 9, 9, true)});
    auto& document = NakamaManager::GetData<CloudCommanderData>();
    document.UpdateLocalData();
    const auto record = [&](int id) { return WriteJson(document.GetCommanderSaveInfo(id)); };
    // Of two records the higher level stays and the cards are added: levels 4 and 2 give 4, 5 and
    // 3 cards give 8.
    CHECK(record(1) == WriteJson(CloudCommanderDataConfig{4, 8, true}));
    CHECK(record(2) == WriteJson(CloudCommanderDataConfig{3, 7, true}));
    // Both of his records are locked, so the 6 doesn't count and he starts at level 1, but 1 and 2
    // cards still make 3.
    CHECK(record(3) == WriteJson(CloudCommanderDataConfig{1, 3, false}));
    CHECK(record(4) == WriteJson(CloudCommanderDataConfig{2, 0, false}));  // he costs gems
    CHECK(Commanders::IsCommanderSelected(2));
    // If the old key stayed, a further takeover could add the same cards once more.
    CHECK(!SaveStore::Exists("CommanderSaveDataKey"));
}

TEST_CASE("a save that knows no commanders gets those of its chapter, whatever its level") {
    TestGame game({.chapter = 4, .isNewcomer = true});
    CHECK(Commanders::IsCommanderUnlock(Wren));
    CHECK(Commanders::IsCommanderUnlock(Bram));
    CHECK(!Commanders::IsCommanderUnlock(Tilly));
}

TEST_CASE("a level is paid with cards and gold, or not at all") {
    const struct {
        // The cases in turn: exactly enough of both, one card short, short of gold alone, and the
        // last step to level 10, which costs 80 cards and leaves one over. A refusal must take
        // neither cards nor gold.
        int level, cards, gold, levelAfter, cardsAfter, goldAfter;
    } cases[]{{1, 5, 500, 2, 0, 0}, {1, 4, 9000, 1, 4, 9000}, {2, 99, 999, 2, 99, 999}, {9, 81, 13000, 10, 1, 0}};
    for (const auto& expected : cases) {
        // Otherwise the game would find what the previous case has saved.
        DataFolder::DeleteAll();
        Opening opening = With(Wren, expected.level, expected.cards);
        opening.save["CloudResourcesData"] = Text(R"({"rc_d": {"1": )", expected.gold, "}}");
        TestGame game(opening);
        for (const char* step : {"TowerTab", "CommanderTab", "Wren", "Ascend"}) {
            game.Tap(step);
            game.Run(0.5f);
        }
        CHECK(game.Shows(Text("Level ", expected.levelAfter)));
        CHECK(game.Shows("Fully trained", 0.1f) == (expected.levelAfter == 10));
        // The amounts are checked after a restart, so they come from the save and not from memory.
        game.Restart();
        CHECK(Commanders::GetCommanderLevel(Wren) == expected.levelAfter);
        CHECK(Commanders::GetCommanderCardAmount(Wren) == expected.cardsAfter);
        CHECK(ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold) == expected.goldAfter);
    }
}

TEST_CASE("the lobby selects the first commander for whoever has nobody, or somebody who is locked") {
    // 0 stands for nobody. Tilly is selected without having a record in this save, so she is
    // locked.
    for (const int selected : {0, Tilly}) {
        DataFolder::DeleteAll();
        TestGame game({.chapter = 3,
                       .save = {{"CloudPlayerLevelData", R"({"pl_lv": 3})"},
                                {"CloudCommanderSelectedData", Text(R"({"cmd_s": )", selected, "}")}}});
        game.Run(1);
        CHECK(Commanders::IsCommanderSelected(Wren));
    }
}

TEST_CASE("a commander is presented when his time comes, and again until he has been welcomed") {
    Opening opening = With(Wren);
    opening.save["CloudPlayerLevelData"] = R"({"pl_lv": 8})";
    // Both are marked as not yet shown, so the mark alone can't be what keeps Wren from being
    // presented.
    for (const int id : {Wren, Bram})
        opening.preferences[CommanderUnlockRoot::GetCommanderAnnouncementShownKey(id)] = 0;
    TestGame game(opening);
    CHECK(game.Shows("Bram"));  // not Wren, who came long ago
    CHECK(Commanders::IsCommanderUnlock(Bram));
    // Nobody has tapped the welcome yet, so the presentation has to come again after this restart.
    game.Restart();
    game.Tap("Welcome!");
    game.Run(0.1f);
    game.Restart();
    CHECK(!game.Shows("Welcome!", 4));

    SkillBattle::Counter done;
    // The second Bram and the unknown 77 are skipped, which leaves two presentations. The callback
    // must come once, after the last of them, and not after each.
    CommanderUnlockRoot::Instance()->InitializeByCommanderIds({Bram, 77, Bram, Tilly}, {&done, [&] { done.Count(); }});
    for (const char* name : {"Bram", "Captain Tilly"}) {
        CHECK(game.Shows(name));
        CHECK(done.count == 0);
        game.Tap("Welcome!");
        game.Run(0.1f);
    }
    CHECK(done.count == 1);
    CHECK(Commanders::IsCommanderSelected(Wren));
}

TEST_CASE("kills charge the commander, who strikes once in a wave and keeps a charge through the shop") {
    CommanderBattle battle(With(Bram));
    battle.Fight();
    battle.Charge(1);
    battle.Release();
    // One kill was missing, so the tap had no effect; the next kill makes the difference.
    CHECK(battle.Button().TotalCommanderUseCount == 0);
    battle.Kill();
    battle.Release();
    battle.Run(3);
    CHECK(battle.Button().IsLocked());
    battle.Charge();
    CHECK(!battle.Button().CanRelease());
    // Charged, but locked after the strike in this wave. The count of 1 further down proves that
    // this call did nothing.
    battle.Button().OnActivate();

    // Card 25 allows a second strike in the same wave, so the new charge can be released.
    battle.Take(25);
    battle.Charge();
    CHECK(battle.Button().CanRelease());
    battle.EndWave();
    // In the shop the call must neither strike nor use up the charge. No kill follows, so the
    // release in the next wave lives on what was kept.
    battle.Button().OnActivate();
    CHECK(battle.Button().TotalCommanderUseCount == 1);
    battle.Fight();
    battle.Run(1.5f);
    battle.Release();
    CHECK(battle.Button().TotalCommanderUseCount == 2);
}

TEST_CASE("the button is explained once, while the battle stands still") {
    Opening opening = With(Wren);
    opening.preferences["commander_onboarding"] = 0;
    CommanderBattle battle(opening);
    battle.Fight();
    REQUIRE(battle.Shows("Got it"));
    // A card offer is queued while the explanation is open. It has to wait behind it and appear
    // only after the tap.
    battle.Skills().QueueOffer();
    battle.Run(1);
    CHECK(battle.IsPaused());
    CHECK(!battle.Box().IsOpen());
    battle.Tap("Got it");
    battle.AwaitCards();
    CHECK(Preferences::GetInt("commander_onboarding") == 1);
}

TEST_CASE("the barricade keeps the wall whole, and its towers' boost goes with it") {
    CommanderBattle battle(With(Wren, 4));
    const UnitCommon& tower = battle.PutTower(1);
    const float damage = tower.UnitBase->Damage();
    battle.Fight();
    battle.Charge();
    const EnemyEntity &near = battle.PutEnemy({-1, 3.4f}), &far = battle.PutEnemy({1, 6});
    // One enemy already stands at the wall and the other is still on its way, so the barricade has
    // to push back the one and hold up the other.
    REQUIRE(battle.RunUntil([&] { return near.HasReachedEnd; }));
    battle.Release();
    battle.Run(0.6f);
    CHECK(tower.UnitBase->Damage() == Approx(damage * 1.1));
    const float health = battle.Wall().CurrentHealth();
    battle.Run(7);
    // Some 7.7 seconds after the release the wall has lost nothing. One second later the boost is
    // gone, and then both enemies get through.
    CHECK(battle.Wall().CurrentHealth() == health);
    CHECK(near.WorldPosition().y > 5);
    CHECK(far.WorldPosition().y > 5);

    battle.Run(1);
    CHECK(tower.UnitBase->Damage() == Approx(damage));
    CHECK(battle.RunUntil([&] { return near.HasReachedEnd && far.HasReachedEnd; }, 15));
}

TEST_CASE("a barricade that outlives a short shop leaves the next release alone when it falls") {
    CommanderBattle battle(With(Wren, 8));
    const UnitCommon& tower = battle.PutTower(1);
    const float damage = tower.UnitBase->Damage();
    for (int release = 0; release < 2; ++release) {
        battle.Fight();
        battle.Charge();
        battle.Release();
        battle.Run(1);
        if (release == 0) battle.EndWave();
    }
    // During this time the first barricade falls while the second still stands. Its end must not
    // take away the boost, which also counts once, not twice.
    battle.Run(7);  // it stands for 12 seconds
    CHECK(tower.UnitBase->Damage() == Approx(damage * 1.25));
    CHECK(!GameplayCommanderManager::Instance()->IsLocked());
}

TEST_CASE("the laser hits four times a second, and its side beams sweep out and back") {
    CommanderBattle battle(With(Bram));
    battle.Fight();
    battle.Charge();
    // The second dummy stands too far aside for the middle beam, so only the side beams can reach
    // it, and not within the first moments.
    const EnemyEntity &ahead = battle.PutDummy({0, 9}), &aside = battle.PutDummy({3.5f, 8});
    battle.Release();
    battle.Run(0.5f);
    CHECK(battle.Lost(aside) == 0);
    battle.Run(3);
    const float hit = battle.AbilityAs<CommanderAbilityLaser>().Damage * APSManager::GetExtraDamageMultiplier();
    CHECK(hit > 0);
    // Three seconds at four hits make 12; the 11.9 leaves room for rounding.
    CHECK(battle.Lost(ahead) / hit >= 11.9f);
    CHECK(battle.Lost(aside) > 0);
    const float lost = battle.Lost(ahead);
    battle.Run(1);
    CHECK(battle.Lost(ahead) == lost);
}

TEST_CASE("the laser's upgrades compound, and punish the stunned and the frozen before they burn anybody") {
    CommanderBattle battle(With(Bram, 10));
    auto& laser = battle.AbilityAs<CommanderAbilityLaser>();
    float deck = 0;
    // A fifth of each tower's first value, added up: the average of a deck of five.
    for (const int hero : UnitDataManager::Instance()->GetEquipedUnitKeyList())
        deck += ConfigManager::FindRow<HeroConfigTable>(hero)->LevelValue[0] / 5;
    // The upgrades multiply to 1.872; added up they would give only 1.7.
    CHECK(laser.Damage == Approx(deck * 0.8 * 1.2 * 1.2 * 1.3));
    CHECK(laser.Duration == 5);
    // The upgrades belong to the ability in this battle. The sample it was made from must stay as
    // it was, or the next battle would begin with them.
    CHECK(Commanders::GetSelectedCommanderData()->AbilityEntity->Sample().Get<CommanderAbilityLaser>()->BurnChance ==
          0);

    // Above 100 these chances are certain, so the outcome doesn't depend on dice.
    for (LaserEntity* beam : laser.Object().GetAllInChildren<LaserEntity>(false))
        beam->StunnedCritChance = beam->IceShatterChance = beam->BurnChance = 101;
    battle.Fight();
    battle.Charge();
    EnemyEntity &plain = battle.PutDummy({0, 5}), &stunned = battle.PutDummy({0, 7}),
                &frozen = battle.PutDummy({0, 10});
    stunned.Stun(9);
    frozen.Freeze(9);
    battle.Release();
    CHECK(plain.IsBurning());
    CHECK(!stunned.IsBurning());
    // At least nine plain hits' worth, with a little room for rounding.
    CHECK(battle.Lost(stunned) >= 3 * 3 * laser.Damage * APSManager::GetExtraDamageMultiplier() - 0.1f);
    CHECK(frozen.IsDead);
}

TEST_CASE("each meteor finds another enemy") {
    CommanderBattle battle(With(Tilly));
    battle.Fight();
    battle.Charge();
    std::vector<EnemyEntity*> enemies;
    // Six enemies for five meteors: exactly five must have lost one hit. Two meteors on the same
    // enemy would give him a double loss and lower the count.
    for (const Vector place : {Vector{-3.5f, 5}, {0, 5}, {3.5f, 5}, {-3.5f, 9}, {0, 9}, {3.5f, 9}})
        enemies.push_back(&battle.PutDummy(place));
    battle.Release();
    battle.Run(3);
    const float hit = battle.AbilityAs<CommanderAbilityMeteorShower>().Damage * APSManager::GetExtraDamageMultiplier();
    CHECK(std::ranges::count_if(enemies,
                                [&](EnemyEntity* enemy) { return std::abs(battle.Lost(*enemy) - hit) < 0.1f; }) == 5);
    CHECK(battle.Button().IsLocked());
}

TEST_CASE("without a deck a commander deals nothing") {
    TestGame game(With(Bram));
    UnitDataManager::Instance()->SetEquipedIdList({999});
    // The stats don't follow the changed deck by themselves in this test; they are worked out
    // again here.
    Commanders::UpdateStats();
    // The fallback of -1 tells a missing damage entry from one that is really 0.
    for (const int id : {Bram, Tilly})
        CHECK(StatOr(Commanders::GetCommnaderDataByConfigId(id)->StatList, CommanderAbilityInfoType::Damage, -1) == 0);
}
