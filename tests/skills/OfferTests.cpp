/*
 * Checks how skill offers, super chests and resumed runs behave in a real battle, mostly for both
 * card systems: the weighted one behind SkillSystemManager and the plain one behind
 * PlainSkillPool. A test usually builds a SkillBattle, narrows the tables or frees the cards,
 * starts a wave with Fight, and then brings an offer by QueueOffer or by a kill. The offer opens
 * SkillChoseBox and pauses the battle, and tapping a card raises OnCardChooseEvent and lets the
 * battle go on. Tables, managers and saved data are shared by the whole process, so tests that
 * loop over systems delete the data folder before each new battle.
 */
#include "SkillBattle.h"
#include "app/Demos.h"
#include "battle/shop/UIRevive.h"
#include "services/sdk/OstrelKit.h"
#include "skills/commanders/GameplayCommanderManager.h"
#include "skills/views/SkillFace.h"
#include "skills/views/SuperChestShowDialog.h"
#include "store/SaveStore.h"
#include "trial/AutoPlayer.h"
#include "ui/Touch.h"
#include <set>

namespace {
// The ids come in the order of the box's cards, so an index into the result is also the place that
// TapCard expects.
std::vector<int> OfferedSkills() {
    std::vector<int> ids;
    for (const SkillCard* card : SkillBattle::Box().Cards()) ids.push_back(card->SkillData()->SkillId);
    return ids;
}

// So that all cards are free, and all can be claimed, more than once.
void DropAdCards() {
    // The "(2/3)" that tests look for after one claim-all comes from this 3. The skills belong to
    // the battle that is loaded, so this has to run after the battle is set up and before the
    // offer whose cards should be free.
    MasterConfig::Instance().MaxClaimAllCount = 3;
    for (SkillDataBase* skill : SkillBattle::Skills().SkillConfig->SkillDataList) skill->IsRewardedAd = false;
}

// The parsed text replaces the table's rows, and InitSkillInfos then rebuilds the weighted pool
// from them. Without the second step the pool would still hold cards made from the old rows. The
// plain pool is not rebuilt here.
void KeepRows(const std::string& rows) {
    ConfigManager::GetConfig<SkillDataConfigTable>()->ParseConfigure(rows);
    SkillSystemManager::Instance().InitSkillInfos();
}

void DropChest(int id) { SuperChestManager::Instance().Drop(*ConfigManager::FindRow<SuperChestConfigTable>(id)); }
}

// The numbers give away the stretches: 50 + 10 collected with 5 left means that the first one took
// 55. With half as much again per kill, 140 counts as 210, which makes 215 with the 5 carried
// over. 15 remain after two more offers, so those two stretches took 200 together.
TEST_CASE("kills fill the bar, what is left over carries on, and the last stretch repeats") {
    SkillBattle battle;
    DropAdCards();
    SkillTimerManager& bar = *SkillTimerManager::Instance();
    bar.SetEnabled(true);
    battle.Fight();
    battle.Kill(50);
    CHECK(battle.IsFree());
    battle.Kill(10);
    CHECK(battle.IsPaused());
    CHECK(bar.CurrentExp() == 5);
    battle.TapCard(0);

    RunValues::Current().ExpAddValue = 0.5f;
    battle.Kill(140);  // more than two stretches bring one offer, and the next kill the other
    battle.TapCard(0);
    CHECK(battle.IsFree());
    // A kill worth nothing is still a kill. It lets the second offer, already paid for by the 210,
    // come out.
    battle.Kill(0);
    CHECK(bar.CurrentExp() == Approx(15));
    CHECK(battle.Box().IsOpen());
}

// Here experience does not count: the kill worth 1000 brings no cards, and neither do the 15
// seconds spent in the shop before the wave. Only after 15 seconds of fighting does the next kill
// open the box, provided that there are stretches to fill.
TEST_CASE("beyond the chapters that have rows the bar fills with time and waits for a kill; without stretches, never") {
    for (const bool hasStretches : {true, false}) {
        DataFolder::DeleteAll();
        SkillBattle battle(System::Weighted, {.chapter = 12});
        if (!hasStretches) {
            // The list is emptied after the constructor has already entered a battle, so the run
            // is given up and the battle entered again to start with the empty list.
            battle.Skills().SkillConfig->SkillTimeList.clear();
            GameManager::Instance()->OnRetreat();
            battle.Enter();
        }
        SkillTimerManager::Instance()->SetEnabled(true);
        battle.Run(15);  // in the shop
        battle.Fight();
        battle.Kill(1000);
        battle.Run(15);
        CHECK(battle.IsFree());
        battle.Kill();
        CHECK(battle.Box().IsOpen() == hasStretches);
    }
}

// The offer from the saved artifact and the chest both want the screen at the start of the wave.
// The chest has it first, so the box must still be closed after 1.5 seconds, and opens only when
// the chest's dialog has been left with Continue.
TEST_CASE("the artifact's opening offer takes its turn like any other") {
    SkillBattle battle(System::Weighted,
                       {.chapter = 3, .save = {{"ArtifactData", R"({"ar_at": {"1008": {"ar__c": 1}}})"}}});
    DropAdCards();
    battle.Fight();
    DropChest(1001);
    battle.Run(1.5f);
    CHECK(!battle.Box().IsOpen());
    battle.Tap("Continue");
    battle.TapCard(0);
    CHECK(battle.IsFree());
}

TEST_CASE("an offer that waits behind another opens paused, and claim-all grants the cards that were shown") {
    for (const System system : {System::Weighted, System::Plain}) {
        DataFolder::DeleteAll();
        SkillBattle battle(system);
        DropAdCards();
        battle.Fight();
        battle.Skills().QueueOffer();
        battle.Skills().QueueOffer();
        battle.AwaitCards();
        const std::vector<int> shown = OfferedSkills();
        // The counter is attached by hand because claim-all does not go through ChooseCard, which
        // would attach it for a single tap. The event comes once per granted card, and all three
        // have come by the time that RunUntil sees the first.
        battle.Skills().OnCardChooseEvent.Add<&SkillBattle::Counter::Count>(&battle.counter);
        battle.Tap("Claim all");
        REQUIRE(battle.RunUntil([&] { return battle.choices > 0; }));

        CHECK(battle.choices == 3);
        // The comparison runs over all skills, not just the shown ones. A skill that was not on a
        // card has a count of 0 in shown and must not have been selected, so a claim that drew
        // fresh cards would fail here.
        for (const auto& [id, stat] : battle.Skills().SkillStats())
            CHECK(stat.SelectCount == std::ranges::count(shown, id));
        // The second offer was queued before the first was answered. It has to open by itself,
        // with the pause still in force and one of the three claims gone.
        CHECK(battle.Box().IsOpen());
        CHECK(battle.IsPaused());
        CHECK(battle.Shows("(2/3)"));
        battle.TapCard(1);
        CHECK(battle.IsFree());
    }
}

TEST_CASE("an ad that fails grants nothing, but a claim-all is spent") {
    SkillBattle battle(System::Plain);
    OstrelKit::Ads().isCompleted = false;
    // The cards appear in this order, so card 0 is skill 1, which costs an ad, and card 1 is skill
    // 9, which does not. Predefining them avoids depending on a random draw.
    battle.Skills().PlainPool().PredefinedSkillsForThisWave = {battle.Skill(1), battle.Skill(9), battle.Skill(10)};
    battle.Skills().QueueOffer();
    battle.AwaitCards();
    CHECK(!battle.Shows("Claim all", 1));  // beside a card that costs an ad
    battle.Tap(battle.Box().Cards()[0]->Object());
    battle.Run(10);
    // The failed ad has left the board at one ball, and the offer is still there: the free card
    // beside it can be taken next.
    CHECK(GridManager::Instance()->BallCount == 1);
    battle.TapCard(1);

    DropAdCards();
    battle.Skills().QueueOffer();
    battle.AwaitCards();
    // Claim-all asks for an ad although the cards themselves are free now. The ad fails, so the
    // offer stays open and paused and a card must be taken singly, yet the next offer shows two
    // claims left of three.
    battle.Tap("Claim all");
    battle.Run(10);
    CHECK(battle.IsPaused());
    battle.TapCard(0);
    battle.Skills().QueueOffer();
    CHECK(battle.Shows("(2/3)"));
}

TEST_CASE("once a card is taken the battle can be touched, and a second tap takes no other card") {
    for (const System system : {System::Weighted, System::Plain}) {
        DataFolder::DeleteAll();
        SkillBattle battle(system);
        battle.Fight();
        battle.Skills().QueueOffer();
        // ChooseCard and not TapCard: the checks must run right after the choice, while the box is
        // still closing. At that moment the pause button and the taken card can be touched, but
        // the neighbouring card is covered.
        battle.ChooseCard(0);
        CHECK(!battle.IsPaused());
        CHECK(Interface::IsUncovered(*Interface::FindShown("Pause")));
        CHECK(Interface::IsUncovered(battle.Box().Cards()[0]->Object()));
        CHECK(!Interface::IsUncovered(battle.Box().Cards()[1]->Object()));
    }
}

TEST_CASE("a refresh brings an epic card; one that comes up short keeps the offer and the pause") {
    SkillBattle battle;
    DropAdCards();
    battle.Skills().QueueOffer();
    battle.AwaitCards();
    battle.Tap("Refresh");
    REQUIRE(battle.Shows("(1/2)", 20));
    battle.AwaitCards();
    CHECK(battle.Box().Cards()[0]->Get<SkillFace>()->Look().rarity == RarityType::Epic);

    const std::vector<int> shown = OfferedSkills();
    // Init without InitSkillInfos leaves the weighted pool without enough cards for a new draw.
    // The refresh then has nothing to replace the offer with, and the three old cards must stay
    // and remain valid: taking card 2 selects exactly shown[2].
    SkillSystemManager::Instance().Init();
    battle.Tap("Refresh");
    battle.Run(10);
    CHECK(OfferedSkills() == shown);
    CHECK(battle.IsPaused());
    battle.TapCard(2);
    CHECK(battle.Skills().SkillStats().Find(shown[2])->SelectCount == 1);
    CHECK(battle.IsFree());
}

// Two rows cannot fill an offer of three. The choice is reported inside QueueOffer itself, since
// the checks follow without a single frame in between; code that waits for a choice would
// otherwise hang on an offer that shows no cards.
TEST_CASE("an offer without enough cards ends as a choice of nothing, and lets the next popup come") {
    SkillBattle battle;
    KeepRows("9,9,0,-1,,,,,0,,0,1|100,,,,\n10,10,0,0,,,,,0,,0,1|100,,,,\n");
    battle.Skills().OnCardChooseEvent.Add<&SkillBattle::Counter::Count>(&battle.counter);
    battle.Skills().QueueOffer();
    CHECK(battle.choices == 1);
    CHECK(battle.IsFree());
}

TEST_CASE("the weighted pool keeps to the deck, the stage and the limits") {
    SkillBattle battle;
    // Only the first three rows reach the pool. Rows 2 and 3 share skill 18, and one offer holds a
    // skill once, so three requested cards yield at most two. The limits then stop the sums: skill
    // 9 at 1 + 1 = 2, hero 1 at 4 + 4 = 8 because another 4 would pass 10, and hero 2 at 4. That
    // takes five picks, for which ten offers are plenty.
    KeepRows("1,9,0,0,,,,,2,,0,1|100,,,,\n"                                       // general, twice in a run
             "2,18,2,1,,,Skill.Damage,Skill.Damage.Total,0,10,0,4|100,5,0|9,,\n"  // up to 10; no card of a half or an
                                                                                  // empty column
             "3,18,2,2,,,Skill.Damage,Skill.Damage.Total,0,4,0,4|100,,,,\n"       // the same skill of another tower
             "4,10,2,27,,,,,0,,0,4|100,,,,\n"                                     // not in the deck
             "5,22,1,-1,,,,,0,,0,1|100,,,,\n"                                     // only before a boss
             "6,19,0,-1,,,,,0,,-3,1|3,,,,\n");                                    // weighs nothing
    SkillSystemManager& pool = SkillSystemManager::Instance();
    CHECK(pool.Pool().size() == 3);
    for (int offers = 0; offers < 10; ++offers) {
        const std::vector<AilableSkill> options = pool.GetSkillOptions(3, false, false);
        CHECK(options.size() <= 2);
        for (const AilableSkill& option : options) battle.Skills().ChoseSkill(&option);
    }
    CHECK(pool.GetSkillAddValue(AllHeroes, 9) == 2);
    CHECK(pool.GetSkillAddValue(1, 18) == 8);
    CHECK(pool.GetSkillAddValue(2, 18) == 4);
}

TEST_CASE("the plain pool leaves seven skills out, and an offer repeats neither the last one nor an ad") {
    SkillBattle battle(System::Plain);
    battle.PutTower(1);
    battle.Fight();
    PlainSkillPool& pool = battle.Skills().PlainPool();
    // The row found for a skill is dereferenced at once, so each skill of the list needs a row in
    // SkillConfigTable.
    const auto isForAll = [](const SkillDataBase* skill) {  // not for a boss, nor for one tower
        const auto type =
            static_cast<SkillAddType>(ConfigManager::FindRow<SkillConfigTable>(skill->SkillId)->SkillAddType);
        return type == SkillAddType::Default || type == SkillAddType::UnitBasic;
    };
    CHECK(std::ranges::ssize(pool.AvailableSkillForThisRun) ==
          std::ranges::count_if(battle.Skills().SkillConfig->SkillDataList, isForAll) - 7);
    SkillList last;
    for (int offers = 0; offers < 50; ++offers) {
        const SkillList options = pool.GetSkillOptions(3);
        REQUIRE(options.size() == 3);
        CHECK(std::ranges::count_if(options, [](const SkillDataBase* skill) { return skill->IsRewardedAd; }) <= 1);
        // The options hold Ref objects and the skill is a plain pointer, so Ref::Get serves as the
        // projection that makes them comparable. On the first round last is empty and nothing can
        // clash.
        for (const SkillDataBase* skill : options) CHECK(!std::ranges::count(last, skill, &Ref<SkillDataBase>::Get));
        // The assignment does two jobs: it keeps the options for the comparison in the next round
        // and hands the same list to the pool, which leaves those skills out of its next draw.
        pool.RememberShown(last = options);
    }

    SkillDataBase& stranger = battle.Skill(2);
    // The id is changed on the battle's own skill object, so from here on skill 2 can no longer be
    // looked up by its number. Build then has to drop two of the three candidates.
    stranger.SkillId = {999};
    pool.Build({stranger, battle.Skill(9), battle.Skill(37)});
    CHECK(pool.AvailableSkillForThisRun.size() == 1);
}

TEST_CASE("the demonstration's cards can be taken like any others") {
    SkillBattle battle(System::Plain);
    battle.GetWorld().Root().AddChild("Demo").Add<DemoCardChoiceSystem>().StartChoosing();
    battle.TapCard(1);
    CHECK(battle.Skills().SkillConfig->SkillDataList[1]->CurrentStack == 1);
    CHECK(battle.IsFree());
}

// One pick leads to 3 coins, and the same card offered again must speak of 4. The chosen list
// describes what is owned, while SkillLook::Of describes what the owner would have after taking
// the card.
TEST_CASE("a growing skill's card promises the next step, and the list of skills tells the present one") {
    constexpr int WeddingGift = 15;
    for (const System system : {System::Weighted, System::Plain}) {
        DataFolder::DeleteAll();
        SkillBattle battle(system);
        const AilableSkill option = battle.Option(WeddingGift, SkillQualityEnum::Rare);
        if (system == System::Weighted) battle.Skills().ChoseSkill(&option);
        else battle.Take(WeddingGift);
        CHECK(SkillLook::Of(option).description.find("4 coins") != std::string::npos);
        CHECK(SkillLook::OfChosenSkills().at(0).description.find("3 coins") != std::string::npos);
    }
}

TEST_CASE("the list of skills shows each in the rarity of its best card") {
    SkillBattle battle;
    // The best quality stands in the middle on purpose: a list that kept the first card's rarity
    // would say Rare, and one that kept the last would say Common.
    for (const auto quality : {SkillQualityEnum::Rare, SkillQualityEnum::Legendary, SkillQualityEnum::Common}) {
        const AilableSkill option = battle.Option(118, quality);
        battle.Skills().ChoseSkill(&option);
    }
    CHECK(SkillLook::OfChosenSkills().at(0).rarity == RarityType::Legendary);
}

TEST_CASE("the first chapter teaches with its own cards") {
    SkillBattle battle(System::Weighted, {.chapter = 1});
    LevelProgressManager::Instance()->CurrentChapterIndex = 0;
    // Entries are a row id and a quality, parted by a colon. Row 118 gives skill 18 with quality
    // 2, shown as Rare, and row 2 gives skill 2. The three entries between lack a part or are no
    // number and are skipped, so the second card is skill 2 and the third is filled in from
    // elsewhere, different from both.
    ReadCell(ConfigManager::GetConfig<PredefinedSkillsConst>()->FirstPredefinedSkills, "118:2|9|:1|x:1|2:4");
    battle.Fight();
    battle.Skills().QueueOffer();
    const std::vector<int> offered = OfferedSkills();
    CHECK(offered[0] == 18);
    CHECK(offered[1] == 2);
    CHECK(std::set(offered.begin(), offered.end()).size() == 3);
    CHECK(battle.Shows("Rare"));
    CHECK(!battle.Shows("Refresh", 1));
}

TEST_CASE("cards neither let a fallen wall's battle run on nor outlast the run") {
    SkillBattle battle;
    DropAdCards();
    battle.Fight();
    // doctest runs the whole test anew for each SUBCASE, so each of these four starts with a fresh
    // battle in its first wave.
    SUBCASE("the wall falls in the frame in which they come") {
        battle.Skills().QueueOffer();
        battle.Wall().OnTakeDamage(1e6f, {}, true);
        battle.AwaitCards();
        // The card is chosen directly, not by a tap, so the choice does not depend on what lies
        // over the box after the wall fell. Closing the box must not lift the pause, because the
        // fallen wall still holds the battle.
        battle.Box().Cards()[0]->Choose();
        REQUIRE(battle.RunUntil([&] { return !battle.Box().IsOpen(); }));
        CHECK(battle.IsPaused());
    }
    SUBCASE("they wait for the revival, and never come after a defeat") {
        battle.Wall().OnTakeDamage(1e6f, {}, true);
        battle.Skills().QueueOffer();
        DropChest(1001);
        battle.Run(1);
        CHECK(!battle.Box().IsOpen());
        GameManager::Instance()->UIRevive->OnClickGiveUp();
        battle.Run(4);
        CHECK(battle.IsFree());
    }
    SUBCASE("the wave ends behind them") {
        battle.Skills().QueueOffer();
        // The wave's end cannot lead to the shop while cards are open. The pause lasts beyond the
        // three seconds, and the state changes to Shop only after a card has been taken.
        WaveManager::Instance()->WaveEnd();
        battle.Run(3);
        CHECK(battle.IsPaused());
        battle.TapCard(0);
        CHECK(battle.RunUntil([] { return GameManager::IsInState(GameState::Shop); }));
    }
    SUBCASE("the run is won behind them") {
        DropChest(1003);
        battle.Skills().QueueOffer();
        // Winning removes the need for an answer: neither the waiting chest nor the offer may
        // leave a popup or a pause behind, though nobody taps anything.
        GameManager::Instance()->OnGameEnd(true);
        battle.Run(4);
        CHECK(battle.IsFree());
    }
}

TEST_CASE("a resumed run has the lasting skills of its cleared waves") {
    // Leaves for the lobby and comes back within the same process, unlike CarryOn, which closes
    // the game. AwaitShop matters afterwards, since values read earlier could be those of a run
    // that is still being restored.
    const auto resume = [](SkillBattle& battle, const char* answer) {
        battle.Open("Lobby");
        battle.Open("Battle");
        battle.Tap(answer);
        battle.AwaitShop();
    };
    SUBCASE("plain skills are taken again") {
        SkillBattle battle(System::Plain);
        battle.PutTower(1);
        battle.Fight();
        for (const int skill : {9, 9, 7, 19}) battle.Take(skill);
        battle.EndWave();
        battle.Fight();
        // This skill is taken in the second wave, which is never finished before the run is left.
        // The first four were taken in a cleared wave, and both copies of skill 9 must return.
        battle.Take(10);
        resume(battle, "ResumeRun");
        CHECK(battle.Skill(9).CurrentStack == 2);
        CHECK(UnitValues::GetCriticalChance(nullptr) == 15);
        CHECK(UnitValues::GetCriticalDamage(nullptr) == 20);
        CHECK(UnitValues::GetDamageMultiplier(nullptr) == 1);
        CHECK(battle.Wall().MaxHealth() == 125);

        GameManager::Instance()->OnRetreat();
        // Giving up the run also has to remove its record, or a later run could take over these
        // skills.
        CHECK(!SaveStore::Exists("PlayerSelectedSkillInfoKey"));
    }
    SUBCASE("so are those of a chest") {
        SkillBattle battle(System::Plain);
        battle.PutTower(1);
        battle.Fight();
        // With one skill available the chest can grant nothing but skill 9, which makes the
        // critical chance after the return predictable.
        battle.Skills().PlainPool().AvailableSkillForThisRun = {battle.Skill(9)};
        DropChest(1001);
        battle.Tap("Continue");
        battle.EndWave();
        battle.Run(2);
        resume(battle, "ResumeRun");
        CHECK(UnitValues::GetCriticalChance(nullptr) == 10);
    }
    SUBCASE("an unreadable record is none") {
        SkillBattle battle;
        battle.PutTower(1);
        battle.Fight();
        const AilableSkill option = battle.Option(118, SkillQualityEnum::Common);
        battle.Skills().ChoseSkill(&option);
        battle.EndWave();
        battle.Run(2);
        // The error has to be announced before the damaged record is read, as the log entry is
        // part of the expected behaviour. The run itself still resumes, only without chosen
        // skills.
        battle.ExpectError("playerSelectedSkillInfoNewKey");
        SaveStore::Save("playerSelectedSkillInfoNewKey", std::string("damaged"));
        resume(battle, "ResumeRun");
        CHECK(SkillSystemManager::Instance().SkillSelectionInfos().empty());
    }
}

// Takes each persistent skill twice, writes the whole state down as text, and compares that text
// after each return. A skill that is applied twice, lost or counted wrongly on resuming shows up
// as a difference, and a second visit catches errors that build up from one return to the next.
TEST_CASE("every lasting card that was taken is in force and counted after each return to the run") {
    SkillBattle battle;
    battle.PutTower(1);
    battle.Fight();
    for (const SkillDataConfig& row : ConfigManager::GetConfig<SkillDataConfigTable>()->Rows()) {
        const SkillDataBase* skill = battle.Skills().GetSkillDataById(row.SkillId);
        if (!skill || skill->SkillApplyType != SkillApplyType::Persistent) continue;
        AilableSkill option = battle.Option(row.Id, SkillQualityEnum::Rare);
        // Some rows give less than 1 at Rare, and such a card would not be a real pick, so the
        // Legendary one is used instead.
        if (option.AddValue < 1) option = battle.Option(row.Id, SkillQualityEnum::Legendary);
        for (int pick = 0; pick < 2; ++pick) battle.Skills().ChoseSkill(&option);
    }
    battle.PutEnemy({0, 9}).HittableTarget->ReceiveHit({.damage = 0.01f});  // some show off until somebody is hit
    battle.Run(4);
    battle.EndWave();
    battle.Run(2);
    const auto state = [&battle] {
        return Text(WriteJson(RunValues::Current()), "\nwall ", battle.Wall().CurrentHealth(), " of ",
                    battle.Wall().MaxHealth(), ", releases ", GameplayCommanderManager::Instance()->AllowPerWave, "\n",
                    WriteJson(SkillSystemManager::Instance().SkillSelectionInfos()));
    };
    const std::string before = state();
    for (int visit = 0; visit < 2; ++visit) {
        battle.Open("Lobby");
        battle.Open("Battle");
        std::ranges::reverse(battle.Skills().SkillConfig->SkillDataList);  // an update may list them in any order
        battle.Tap("ResumeRun");
        battle.AwaitShop();
        CHECK(state() == before);
    }
}

TEST_CASE("a super chest that waits comes once when the run is carried on, and finds the wall as it was") {
    SkillBattle battle;
    const auto isChestOpen = [] { return SuperChestShowDialog::Instance()->IsOpen(); };
    const auto leaveOnlyMortar = [] { KeepRows("37,37,0,-1,,,,,0,,0,1|100,,,,\n"); };
    // The same single row is set before the first wave and again after the restart, so the chests
    // on both sides draw from the same narrow pool.
    leaveOnlyMortar();
    battle.Fight();
    battle.Wall().SetCurrentHealthByForce(10);
    DropChest(1001);
    DropChest(1001);
    // Only the first of the two chests has opened: 10 + 30 = 40. The second waits behind its
    // dialog, is carried over the restart, and brings the wall to 70 when the run resumes. A
    // further CarryOn must leave it at 70 and show no chest, or the same chest would pay twice.
    CHECK(battle.Wall().CurrentHealth() == 40);
    WaveManager::Instance()->WaveEnd();
    battle.Run(0.5f);

    battle.Restart();
    leaveOnlyMortar();
    battle.Open("Battle");
    battle.Tap("ResumeRun");
    battle.AwaitShop();
    CHECK(isChestOpen());
    CHECK(battle.Wall().CurrentHealth() == 70);
    battle.Run(1);
    battle.CarryOn();
    CHECK(!isChestOpen());
    CHECK(battle.Wall().CurrentHealth() == 70);
}

TEST_CASE("a card is kept exactly when the wave that brought it is not fought again") {
    SkillBattle battle;
    battle.PutTower(1);
    battle.Fight();
    const AilableSkill option = battle.Option(118, SkillQualityEnum::Common);
    WaveManager& waves = *WaveManager::Instance();
    int wavesBehind = 1;
    SUBCASE("left in the moment in which the wave ends") {
        battle.Skills().ChoseSkill(&option);
        // No frame passes between the end of the wave and CarryOn, so the wave does not count as
        // cleared. It is fought again from index 0, and keeping the card would let the player earn
        // it twice.
        waves.WaveEnd();
        wavesBehind = 0;
    }
    SUBCASE("chosen after the last kill") {
        battle.EndWave();
        battle.Run(2);
        battle.Skills().ChoseSkill(&option);
        battle.Run(0.1f);
    }
    battle.CarryOn();
    CHECK(WaveManager::Instance()->CurrentWaveIndex == wavesBehind);
    CHECK(SkillSystemManager::Instance().GetSkillAddValue(1, 18) == (wavesBehind > 0 ? option.AddValue : 0));
}

TEST_CASE("a card is the player's once he has tapped it, also when he closes the game in the ad that follows") {
    SkillBattle battle(System::Weighted,
                       {.chapter = 3,
                        .remote = {{"AdsInterstitial", R"({"canShowAds": true})"},
                                   {"AdInterstitial", R"({"TriggerOnSkillSelectClose": true, "UnlockChapter": 0,
                                                          "LoginDays": 0, "IntervalSeconds": 0})"}}});
    DropAdCards();
    battle.PutTower(1);
    battle.Fight();
    battle.EndWave();
    battle.Skills().QueueOffer();
    battle.AwaitCards();
    const auto optionOf = [](SkillCard* card) { return dynamic_cast<SkillCardItem&>(*card).Option(); };
    const auto& cards = battle.Box().Cards();
    // The tap must lead straight to the ad, so a card is searched for that has no flight to a
    // piece. The REQUIRE guards against a draw in which all the cards fly.
    const auto card = std::ranges::find_if(cards, [&](SkillCard* one) {  // others still have to fly to their piece
        return !battle.Skills().GetSkillDataById(optionOf(one).SkillId)->ShowOnSelectFlyHit;
    });
    REQUIRE(card != cards.end());
    const AilableSkill taken = optionOf(*card);
    battle.Tap((*card)->Object());
    REQUIRE(battle.Shows("Short break"));
    // The game is closed while the break is showing, before the offer has ended normally. The
    // skill must therefore have been recorded at the tap and not after the ad.
    battle.CarryOn();
    CHECK(SkillSystemManager::Instance().GetSkillAddValue(taken.HeroId, taken.SkillId) > 0);
}

TEST_CASE("chests are drawn by the chapter's weights") {
    TestGame game({.chapter = 3});
    auto& table = *ConfigManager::GetConfig<SuperChestSpawnConfigTable>();
    table.ParseConfigure("1,6,1003:5|1004:9,1001:70|1002:25|1003:5\n2,3,,1001:0\n3,10,,1002:1\n");
    // The second column is an upper bound for the chapter index, which counts from 0: 0 is below 3
    // and takes row 2, 3 is no longer and takes row 1 with 6, and 9 takes row 3 with 10. Index 12
    // lies beyond all bounds and falls to the highest. The rows are out of order, so the first
    // fitting one would be wrong for index 0.
    for (const auto [chapter, row] : {std::pair{0, 2}, {3, 1}, {9, 3}, {12, 3}}) {
        LevelProgressManager::Instance()->CurrentChapterIndex = chapter;
        CHECK(SuperChestManager::GetSuperChestSpawnConfig()->Id == row);
    }
    for (const auto [draw, chest] : {std::pair{69.5f, 1001}, {70.5f, 1002}, {95.5f, 1003}, {104.5f, 1003}}) {
        // The total is 105: 70 + 25 + 5, and 5 more from the first entry of the third column,
        // whose 9 for chest 1004 does not count here. The draws lie just beside the borders at 70
        // and 95. A total of 100 would turn 70.5 into about 67 and give 1001.
        Random::Script({draw / 105});
        CHECK(SuperChestManager::GetChestConfigId(*table.FindRow(1)) == chest);
    }
    // All weights of this row are 0, which means that no chest comes, reported as -1.
    CHECK(SuperChestManager::GetChestConfigId(*table.FindRow(2)) == -1);
}

TEST_CASE("bosses' chests open one after the other, and the battle goes on at its speed") {
    for (const System system : {System::Weighted, System::Plain}) {
        DataFolder::DeleteAll();
        SkillBattle battle(system);
        // One row with the bound 99 covers the chapter in use, and its only weight makes each
        // drawn chest a 1003.
        ConfigManager::GetConfig<SuperChestSpawnConfigTable>()->ParseConfigure("1,99,,1003:1\n");
        battle.Fight();
        TimeManager::Instance()->SetDoubleSpeedState(true);
        // An ordinary enemy leaves no chest, so the battle is free before the bosses come.
        battle.Kill();
        CHECK(battle.IsFree());

        EnemyEntity &first = battle.PutEnemy({0, 9}, "Boss1"), &second = battle.PutEnemy({2, 9}, "Boss1");
        first.OnDeath();
        second.OnDeath();
        const std::vector<int> granted = SuperChestManager::Instance().GetChestSkill();
        CHECK(std::set(granted.begin(), granted.end()).size() == 3);
        CHECK(!battle.IsPaused());  // while it lies on the field
        battle.Tap("Details");
        CHECK(battle.IsPaused());
        for (const int skill : granted) CHECK(battle.Shows(battle.Skill(skill).GetName()));
        battle.Tap("Continue");
        // The first dialog has to go before the second tap, which would otherwise hit the same
        // button again instead of the next chest's.
        CHECK(battle.Hides("Continue"));
        battle.Tap("Continue");
        battle.Run(0.2f);
        CHECK(battle.IsFree());
        // The dialogs stopped the time, and leaving the last one has to bring back the double
        // speed, not the normal one.
        CHECK(Time::Scale() > 1);
    }
}

// SKILL_SOAK=100 plays so many seeds of ten stages instead.
TEST_CASE("a player who plays by himself takes cards and releases his commander, and nothing is left over") {
    const char* soak = std::getenv("SKILL_SOAK");
    const int firstSeed = std::getenv("SKILL_SEED") ? std::atoi(std::getenv("SKILL_SEED")) : 1;
    for (int seed = firstSeed; seed < firstSeed + (soak ? std::atoi(soak) : 2); ++seed) {
        CAPTURE(seed);
        DataFolder::DeleteAll();
        TestGame game(
            {.chapter = 1,
             .stage = 2,
             .save = {{"CloudCommanderData",
                       R"({"cmd_d": {"1": {"cmd_d_lc": true}, "2": {"cmd_d_lc": true}, "3": {"cmd_d_lc": true}}})"},
                      {"CloudCommanderSelectedData", Text(R"({"cmd_s": )", 1 + seed % 3, "}")}},
             .seed = static_cast<uint64_t>(seed)});
        // Odd seeds play the weighted system and even ones the plain one, so the usual two seeds
        // cover both. The commander changes with the seed too: seed 1 selects number 2, seed 2
        // number 3.
        MasterConfig::Instance().NewSkillSystem = seed % 2;
        std::string fresh;
        for (int stage = 0; stage < (soak ? 10 : 1); ++stage) {
            CAPTURE(stage);
            game.Open("Battle");
            // The values of the first stage, taken before anything was chosen, are the measure for
            // all later stages. What a run leaves behind in them shows up when the next battle
            // opens.
            if (stage == 0) fresh = WriteJson(RunValues::Current());
            CHECK(WriteJson(RunValues::Current()) == fresh);
            CHECK(SkillLook::OfChosenSkills().empty());
            SkillBattle::Counter choices;
            SkillBattle::Skills().OnCardChooseEvent.Add<&SkillBattle::Counter::Count>(&choices);

            AutoPlayer player;
            const Routine play = player.PlayBattle();
            REQUIRE(game.RunUntil([&] { return !play.IsRunning(); }, 1800));
            game.Run(3);
            CHECK(SkillBattle::IsFree());
            CHECK(!SuperChestShowDialog::Instance()->IsOpen());
            // The bound grows with the waves and is rounded down: after 10 waves at least 6
            // choices must have been made.
            CHECK(choices.count >= WaveManager::Instance()->CurrentWaveIndex * 2 / 3);
            if (!soak) CHECK(GameplayCommanderManager::Instance()->TotalCommanderUseCount > 0);
        }
    }
}
