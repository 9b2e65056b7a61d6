#include "TestRun.h"
#include "base/Random.h"
#include "battle/PlacementSystem.h"
#include "battle/PopupInGameManager.h"
#include "battle/board/BreakableBlock.h"
#include "battle/board/DPSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/campaign/SavedRun.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/RunRecords.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/UIRevive.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "input/Pointer.h"
#include "lobby/MissionTaskData.h"
#include "rewards/screens/orbs/ExperienceOrbInGame.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "skills/RunValues.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillSystemManager.h"
#include "skills/SkillTimerManager.h"
#include "skills/SuperChestManager.h"
#include "skills/UnitValues.h"
#include "skills/abilities/BaseAbilityEntity.h"
#include "skills/cards/SkillDataBase.h"
#include "skills/views/SkillCard.h"
#include "skills/views/SkillChoseBox.h"
#include "store/SaveStore.h"
#include "toolkit/UniqueKey.h"
#include "trial/AutoPlayer.h"
#include "ui/Widgets.h"
#include "units/BounceShape.h"
#include "units/MergableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/towers/Landmine.h"
#include <set>

static std::string Looks(const CellBlock* piece) {
    if (!piece || piece->IsPipe()) return ".";
    const auto* unit = piece->Get<UnitCommon>();
    const auto* rock = piece->Get<BreakableBlock>();
    return Text(piece->UniqueKey()->FileName(), piece->MergableItem ? piece->MergableItem->Level() : 0,
                unit ? Printed(unit->GetTailDirections()) : "", rock ? Looks(rock->InsideCellBlock) : "");
}

// What the player sees of his run.
struct RunState {
    static RunState Now() {
        RunState run;
        const PlacableItem* lifted = PlacementSystem::Instance()->DraggedItem();
        for (const Cell& cell : Living(GridManager::Instance()->AllCells))
            run.board += Looks(lifted && lifted->MyCell == &cell ? lifted : cell.CellBlock.Get());
        for (const UIOptionItem& slot : Living(UIOptionPanel::Instance()->GetUIOptionItems()))
            run.offers += Text(Looks(slot.PlacableItem()), slot.PlacableItem() ? slot.CurrentPrice() : 0,
                               slot.IsLocked() ? " locked, " : ", ");
        run.numbers = Text(std::floor(CoinManager::Instance()->CurrentCoinAmount()), " coins, ",
                           GridManager::Instance()->BallCount, " balls, wall ", TestRun::Wall(), ", wave ",
                           WaveManager::Instance()->CurrentWaveIndex, ", reroll ",
                           UIOptionPanel::Instance()->GetCurrentAmountForReRoll());
        return run;
    }
    std::string board, offers, numbers;
};

static void DoWithoutSkills() {
    SkillTimerManager::Instance()->SetEnabled(false);
    SuperChestManager::Instance().StopDropping();
}

static void CarryOn(TestRun& run) {
    run.Reopen();
    run.Tap("Carry on");
    run.WaitForShop();
    DoWithoutSkills();
}

TEST_CASE("a run that is closed at any moment goes on as it was in the shop, or as it was when the wave began") {
    for (const auto& [chapter, stage] : {std::pair(1, 0), std::pair(3, 0)}) {
        DataFolder::DeleteAll();
        TestRun run({.chapter = chapter, .stage = stage});
        DoWithoutSkills();
        CoinManager::Instance()->AddCoin(250);
        RunState promised;
        int inShop = 0, inWave = 0;
        for (int closing = 0; closing < 12 && WaveManager::Instance()->CurrentWaveIndex < 3; ++closing) {
            CAPTURE(chapter);
            CAPTURE(closing);
            {
                AutoPlayer player;
                const Routine play = player.PlayBattle();
                const bool waitsForWave = closing % 3 == 2;
                const double end = Time::Real() + Random::Between(2.5f, 9.f);
                bool hasOffers = false;
                run.RunUntil(
                    [&] {
                        const bool isShop = GameManager::IsInState(GameState::Shop);
                        const RunState now = isShop ? RunState::Now() : promised;
                        hasOffers = isShop && now.offers != ".0, .0, .0, ";
                        if (hasOffers) promised = now;
                        // Between a wave's end and the new offers, the next shop isn't known yet.
                        return Time::Real() > end && SavedRun::Exists() &&
                               ((hasOffers && !waitsForWave) || GameManager::IsInState(GameState::Gameplay));
                    },
                    120);
                ++(hasOffers ? inShop : inWave);
            }
            Pointer::Release();
            CarryOn(run);
            const RunState resumed = RunState::Now();
            CHECK(resumed.board == promised.board);
            CHECK(resumed.offers == promised.offers);
            CHECK(resumed.numbers == promised.numbers);
        }
        CHECK(inShop > 1);
        CHECK(inWave > 0);
    }
}

template <class... Types> static bool Has(const Component& component) {
    return (dynamic_cast<const Types*>(&component) || ...);
}

static std::string Kept(Component& part) {
    if (Has<RunRecords>(part)) return "";  // the balls' first passes, while the shop opens, count again
    RunRecord record;
    if (auto* keeper = dynamic_cast<KeptInRun*>(&part)) keeper->Keep(record);
    const std::string fields = WriteJson(record);
    return fields == "{}" ? "" : fields;  // it keeps none
}

// All that a run consists of, line by line: also what nobody has thought of saving.
static std::vector<std::string> Everything() {
    const RunState seen = RunState::Now();
    std::vector<std::string> lines{seen.offers, seen.numbers, WriteJson(RunValues::Current())};
    for (const SkillSelectionInfo& card : SkillSystemManager::Instance().SkillSelectionInfos())
        if (SkillChoiceManager::Instance()->GetSkillDataById(card.SkillId)->SkillApplyType ==
            SkillApplyType::Persistent)
            lines.push_back(WriteJson(card));
    for (const Cell& cell : Living(GridManager::Instance()->AllCells)) {
        if (!cell.CellBlock || cell.CellBlock->IsPipe()) continue;
        lines.push_back(Text(cell.Row, "/", cell.Column, " ", Looks(cell.CellBlock)));
        for (const Ref<Component>& part : cell.CellBlock->Object().GetAllInChildren<Component>()) {
            if (const std::string kept = Kept(*part); !kept.empty()) lines.push_back(kept);
            if (!Has<CellBlock, MergableItem, UnitBase, UnitCommon, BaseAbilityEntity>(*part)) continue;
            Node fields;
            part->Type().Write(part.Get(), fields, {});
            lines.push_back(Text("    ", part->Type().name, " ", Printed(fields)));
        }
        if (const auto* unit = cell.CellBlock->Get<UnitCommon>())
            lines.push_back(Text("    damage ", unit->UnitBase->Damage(), ", fills at ", unit->UnitBase->FillCount(),
                                 ", critical ", UnitValues::GetCriticalChance(unit), " % with ",
                                 UnitValues::GetCriticalDamage(unit), " % more"));
    }
    std::multiset<std::string> texts;
    for (const Ref<Label>& label : GameManager::Instance()->Object().GetAllInChildren<Label>())
        if (!label->Object().GetInParents<ExperienceOrbInGame>())  // home has poured them into its boxes
            texts.insert(Text("text ", label->Object().Parent()->name, "/", label->Object().name, ": ", label->text));
    for (const Ref<Component>& part : World::Current().Root().GetAllInChildren<Component>(false))
        if (const std::string kept = Kept(*part); !kept.empty()) texts.insert(kept);
    lines.insert(lines.end(), texts.begin(), texts.end());
    return lines;
}

// What would come next, by the same luck: it shows whatever else the run remembers.
static std::vector<std::string> NextOffers() {
    std::vector<std::string> offers;
    Random::Seed(7);
    CoinManager::Instance()->AddCoin(60);
    for (int roll = 0; roll < 4; ++roll) {
        UIOptionPanel::Instance()->OnClickReroll();
        offers.push_back(Text(RunState::Now().offers, std::floor(TestRun::Coins()), " coins"));
        std::string cards;
        for (const AilableSkill& card : SkillSystemManager::Instance().GetSkillOptions(3, false, false))
            cards += Text(card.SkillDataId, "/", static_cast<int>(card.Quality), " ");
        offers.push_back(cards);
    }
    return offers;
}

static std::string Differences(const std::vector<std::string>& before, const std::vector<std::string>& after) {
    std::string differences;
    for (size_t line = 0; line < std::max(before.size(), after.size()); ++line) {
        const std::string was = line < before.size() ? before[line] : "", is = line < after.size() ? after[line] : "";
        if (was != is) differences += Text("\n- ", was, "\n+ ", is);
    }
    return differences;
}

static std::map<std::string, std::string> SavedFiles() {
    std::map<std::string, std::string> files;
    for (const std::string& name : DataFolder::List("")) DataFolder::Read(name, files[name]);
    return files;
}

TEST_CASE("a run that is closed between two waves is the same afterwards, in all that it is and in all that comes") {
    for (const uint64_t seed : {1, 2}) {
        DataFolder::DeleteAll();
        TestRun run({.chapter = 3, .seed = seed});
        int closing = 0;
        for (; closing < 6; ++closing) {
            CAPTURE(seed);
            CAPTURE(closing);
            {
                AutoPlayer player;
                const Routine play = player.PlayBattle();
                const int wave = WaveManager::Instance()->CurrentWaveIndex + Random::Below(2);
                const double end = Time::Real() + Random::Between(2.f, 10.f);
                REQUIRE(run.RunUntil(
                    [&] {
                        if (GameManager::IsInState(GameState::GameEnd)) return true;
                        return Time::Real() > end && WaveManager::Instance()->CurrentWaveIndex >= wave &&
                               UIOptionPanel::Instance()->IsOpen() && !PopupInGameManager::Instance()->IsPopupOpen() &&
                               !Pointer::IsDown();
                    },
                    600));
            }
            Pointer::Release();
            if (GameManager::IsInState(GameState::GameEnd)) break;  // he has lost, or won
            run.Run(3);
            REQUIRE(GameManager::IsInState(GameState::Shop));
            const std::vector<std::string> before = Everything();
            DataFolder::Flush();
            const auto saved = SavedFiles();
            const std::vector<std::string> next = NextOffers();
            for (const auto& [name, bytes] : saved) DataFolder::Save(name, bytes);

            CarryOn(run);
            run.Run(3);
            CHECK(Differences(before, Everything()) == "");
            CHECK(Differences(next, NextOffers()) == "");
        }
        CHECK(closing > 2);
    }
}

TEST_CASE("a piece on the finger, a locked offer and a paid ball are all kept; a ball from elsewhere costs nothing") {
    TestRun run;
    CoinManager::Instance()->AddCoin(100);
    {
        AutoPlayer player(2);
        const Routine play = player.PlayBattle();
        REQUIRE(run.RunUntil([] { return UIOptionPanel::Instance()->HasEnoughDps(); }));
        run.Run(0.3f);
    }
    run.Tap("Ball");
    GridManager::Instance()->AddNewBall();
    CoinManager::Instance()->ReduceCoin(1e6f, true);
    for (size_t slot = 0; slot < 3; ++slot)
        if (run.Slot(slot).IsLockedRvAvailable()) run.Slot(slot).Lock();
    Pointer::Press(run.On(*GridManager::Instance()->Pieces(BlockType::Unit)[0]));
    run.Run(0.1f);
    Pointer::MoveTo({100, 1500});
    run.Run(0.1f);
    REQUIRE(PlacementSystem::Instance()->DraggedItem());
    GridManager::Instance()->OnGridUpdate();
    run.Run(0.5f);
    const RunState left = RunState::Now();
    REQUIRE(left.offers.find("locked") != std::string::npos);

    Pointer::Release();
    CarryOn(run);
    CHECK(RunState::Now().board == left.board);
    CHECK(RunState::Now().offers == left.offers);
    CHECK(GridManager::Instance()->BallCount == 3);
    CHECK(UIOptionPanel::Instance()->uiBallPurchaseOption->PurchaseCount() == 1);
}

TEST_CASE("a cleared wave counts, also when the player closes the game in the ad that follows it") {
    TestRun run({.chapter = 7,
                 .remote = {{"AdsInterstitial", R"({"canShowAds": true})"},
                            {"AdInterstitial", R"({"TriggerOnWaveComplete": true, "UnlockChapter": 0, "LoginDays": 0,
                                                        "IntervalSeconds": 0})"}}});
    DoWithoutSkills();
    WaveManager::Instance()->SetWaveIndex(2);
    run.Fight();
    REQUIRE(run.RunUntil([] {
        const auto enemies = EnemyManager::Instance()->AliveEnemyList;
        for (EnemyEntity& enemy : Living(enemies)) enemy.OnDeath();
        return GameManager::IsInState(GameState::WaveEnd);
    }));
    const auto earned = static_cast<int>(CoinManager::Instance()->CurrentCoinAmount());
    const auto kills = [] { return CloudStatsData::CurrentGameCache().Counts[StatEnum::MonsterKillCount]; };
    const float killed = kills();
    REQUIRE(killed > 0);
    REQUIRE(run.Shows("Short break"));
    CarryOn(run);
    CHECK(WaveManager::Instance()->CurrentWaveIndex == 3);
    CHECK(std::floor(run.Coins()) == earned);
    CHECK(kills() == killed);
}

// Kills all that come, up to the last one of the wave.
static bool IsLastEnemyLeft() {
    const auto enemies = EnemyManager::Instance()->AliveEnemyList;
    const bool isLast = WaveManager::Instance()->RemainingEnemyOnCurrentWave <= 1 && enemies.size() == 1;
    for (EnemyEntity& enemy : Living(enemies))
        if (!isLast) enemy.OnDeath();
    return isLast;
}

TEST_CASE("the cards that a wave's last kill has brought are offered again when the game was closed over them") {
    TestRun run({.chapter = 3});
    DoWithoutSkills();
    run.Fight();
    REQUIRE(run.RunUntil(IsLastEnemyLeft));
    SkillTimerManager::Instance()->SetEnabled(true);
    RunValues::Current().ExpAddValue = 1000;
    EnemyManager::Instance()->AliveEnemyList.front()->OnDeath();
    run.Run(1);
    const auto offer = [] {
        std::string names;
        for (const SkillCard& card : Living(SkillChoseBox::Instance()->Cards()))
            names += Text(card.SkillData()->FileName(), " ");
        return names;
    };
    REQUIRE(SkillChoseBox::Instance()->IsChoosing());
    const std::string offered = offer();

    for (int closings = 0; closings < 2; ++closings) {
        CarryOn(run);
        CHECK(WaveManager::Instance()->CurrentWaveIndex == 1);
        REQUIRE(run.RunUntil([] { return SkillChoseBox::Instance()->IsChoosing(); }));
        CHECK(offer() == offered);
    }
    run.Tap(SkillChoseBox::Instance()->Cards()[0]->Object());
    run.Run(3);
    CarryOn(run);
    run.Run(2);
    CHECK(!SkillChoseBox::Instance()->IsOpen());
}

TEST_CASE("an offer that an ad has kept is still there when the game was closed over the wave's last cards") {
    TestRun run({.chapter = 3});
    DoWithoutSkills();
    CoinManager::Instance()->ReduceCoin(TestRun::Coins(), true);
    run.Run(0.5f);
    run.Slot(1).OnLockButtonClick();
    REQUIRE(run.RunUntil([&] { return run.Slot(1).IsLocked(); }));
    const int kept = run.Slot(1).PlacableItem()->UniqueKey()->UniqueId();
    run.Run(1);
    run.Fight();
    REQUIRE(run.RunUntil(IsLastEnemyLeft));
    CoinManager::Instance()->AddCoin(60);  // now it can be paid
    SkillTimerManager::Instance()->SetEnabled(true);
    RunValues::Current().ExpAddValue = 1000;
    EnemyManager::Instance()->AliveEnemyList.front()->OnDeath();
    run.Run(1);

    CarryOn(run);
    REQUIRE(run.RunUntil([] { return SkillChoseBox::Instance()->IsChoosing(); }));
    run.Run(1);
    run.Tap(SkillChoseBox::Instance()->Cards()[0]->Object());
    run.WaitForShop();
    CHECK(run.Slot(1).PlacableItem()->UniqueKey()->UniqueId() == kept);
}

static int WeeklyProgress(MissionTaskType type) {
    return Content::Get<MissionTaskData>("lobby/missions/Weekly")->GetMissionTaskInfo(type)->progress;
}

TEST_CASE("the kills of a run count once for the player, however it ends") {
    const auto total = [] { return NakamaManager::GetData<CloudStatsData>().GetStatInt(StatEnum::MonsterKillCount); };
    const auto counted = [] { return CloudStatsData::CurrentGameCache().Counts[StatEnum::MonsterKillCount]; };
    enum class End { ClosedAtRevival, StartedOver, Left };
    for (const End end : {End::ClosedAtRevival, End::StartedOver, End::Left}) {
        CAPTURE(static_cast<int>(end));
        DataFolder::DeleteAll();
        TestRun run({.chapter = 3});
        DoWithoutSkills();
        run.Fight();
        REQUIRE(run.RunUntil(IsLastEnemyLeft));
        if (end == End::StartedOver) {
            EnemyManager::Instance()->AliveEnemyList.front()->OnDeath();
            run.WaitForShop();
        }
        const auto kills = static_cast<int>(counted());
        REQUIRE(kills > 0);
        if (end == End::Left) GameManager::Instance()->OnRetreat();
        if (end == End::ClosedAtRevival) run.BreakWall();
        run.Run(1);
        CHECK(total() == (end == End::Left ? kills : 0));
        run.Reopen();
        if (end == End::StartedOver) run.Tap("Start over");
        run.WaitForShop();
        CHECK(total() == kills);
        CHECK(WeeklyProgress(MissionTaskType::Defeat_Enemies) == kills);
        CHECK(counted() == 0);
    }
}

TEST_CASE("a run whose wall had fallen when the game was closed counts as soon as the lobby opens") {
    TestRun run({.chapter = 3});
    DoWithoutSkills();
    run.Fight();
    REQUIRE(run.RunUntil([] { return EnemyManager::Instance()->AliveEnemyList.size() > 1; }));
    EnemyManager::Instance()->AliveEnemyList.front()->OnDeath();
    run.Run(0.5f);
    run.BreakWall();
    run.Run(1);
    run.Restart();
    run.Open("Lobby");
    CHECK(NakamaManager::GetData<CloudStatsData>().GetStatInt(StatEnum::MonsterKillCount) == 1);
}

TEST_CASE("a board that is carried on with promises its damage with the balls as fast as they are") {
    TestRun run;
    const auto lapSeconds = [] { return DPSManager::Instance()->BallPathInfoList.back().TotalMoveTime; };
    const float slow = lapSeconds();
    RunValues::Current().BallExtraSpeed = 1;
    DPSManager::Instance()->OnGridUpdate();
    const float fast = lapSeconds();
    REQUIRE(fast < slow);
    GameManager::Instance()->GameplayBattleProgressSaver->ReadyForSavingProgress();
    run.Run(1);
    CarryOn(run);
    CHECK(lapSeconds() == fast);
}

TEST_CASE("mines lie where they lay, and a bouncer asks for as many balls") {
    constexpr int MindTheGap = 21;
    TestRun run({.chapter = 3});
    DoWithoutSkills();
    const GridManager& board = *GridManager::Instance();
    InGameShopLogic& shop = *InGameShopLogic::Instance();
    const auto place = [&](PlacableItem& piece) -> PlacableItem& {
        const auto free = std::ranges::find_if(board.AllCells, [](const Cell* cell) {
            return cell->IsPlacable && !cell->IsOccupied && !cell->isBoundingCell;
        });
        piece.Object().SetActive(true);
        piece.OnPlaceOnCell(**free);
        piece.OnPurchase();
        return piece;
    };
    UnitBase& tower =
        *place(shop.SpawnUnitWithTail(*UnitDataManager::Instance()->GetUnitData(MindTheGap), Direction::Down))
             .Get<UnitBase>();
    const Cell& bouncer =
        *place(shop.SpawnPlaceableItem(Ref(Content::Get<TemplateFile>("battle/BouncerRightUp")))).MyCell;
    const int row = bouncer.Row, column = bouncer.Column;
    run.Run(1);
    run.Fight();
    EnemyManager::Instance()->CanSpawn = false;
    const auto enemies = EnemyManager::Instance()->AliveEnemyList;
    for (EnemyEntity& enemy : Living(enemies)) enemy.RemoveEnemy();  // or one of them steps on a mine
    for (int pass = 0; pass < 60; ++pass) {
        Ball& ball = *board.AllBalls().front();
        tower.OnPassthrough(ball);
        bouncer.CellBlock->MyCell->OnPassthrough(ball);
    }
    run.Run(2);
    WaveManager::Instance()->WaveEnd();
    run.WaitForShop();
    const auto state = [&] {
        const CellBlock& piece = *GridManager::Instance()->At(row, column)->CellBlock;
        std::string text = Text(piece.Get<BounceShape>()->BouncerFillCount(), " balls");
        for (const Ref<Landmine>& mine : run.GetWorld().Root().GetAllInChildren<Landmine>())
            text += Text(", mine at ", Printed(mine->WorldPosition()), " with ", mine->Damage);
        const auto towers = GridManager::Instance()->Pieces(BlockType::Unit);
        for (const PlacableItem& unit : Living(towers))
            if (const auto* thrower = unit.Get<UnitEntityLandmine>()) text += Text(", has ", thrower->ActiveMineCount);
        return text;
    };
    const std::string before = state();
    REQUIRE(before.find("mine at") != std::string::npos);
    CarryOn(run);
    CHECK(state() == before);
}

TEST_CASE("no run is offered after its end, a refusal, a fallen wall, or at another stage") {
    TestRun run;
    const float startingCoins = run.Coins();
    CoinManager::Instance()->AddCoin(500);
    run.Fight();
    REQUIRE(SavedRun::Exists());
    SUBCASE("retreat, with a board update on its way") {
        GridManager::Instance()->OnGridUpdate();
        GameManager::Instance()->OnRetreat();
        run.Run(2);
        CHECK(!SaveStore::Exists(SavedRun::SessionKey));
        CHECK(!SaveStore::Exists(SavedRun::BoardKey));
        run.Reopen();
    }
    SUBCASE("refusal") {
        run.Reopen();
        run.Tap("Start over");
    }
    SUBCASE("the wall is down") {
        run.BreakWall();
        run.Reopen();
    }
    SUBCASE("the wave's last enemy has taken the wall, and his card heals it while a revive is offered") {
        WaveManager::Instance()->WaveEnd();
        run.BreakWall();
        WallManager::Instance()->AddHealth(30);
        run.Run(1);
        run.Reopen();
    }
    SUBCASE("another stage") {
        auto record = SaveStore::Load<GameplaySessionData>(SavedRun::SessionKey);
        record.stageIndex = 2;
        SaveStore::Save(SavedRun::SessionKey, record);
        run.Reopen();
    }
    SUBCASE("a board that can't be read") {
        SaveStore::Save(SavedRun::BoardKey, std::string("torn"));
        run.ExpectError("PlayerGridArrangementDataKey");
        run.Reopen();
    }
    run.WaitForShop();
    CHECK(run.Coins() == startingCoins);
}

TEST_CASE("of a save that names no stage, what fits the board is built") {
    TestRun run;
    const auto turret = [](int row, int column, int level) {
        return PlayerGridArrangementData{
            {BlockType::Unit, 1, level, {Direction::Up, Direction::Left}, true, row, column}, {}};
    };
    const PlayerGridArrangementData ice{{BlockType::Other, 203, 1, {}, false, 3, 3}, turret(3, 3, 1)};
    const PlayerGridArrangementData unknown{{BlockType::Unit, 9999, 1, {}, true, 1, 1}, {}};
    SaveStore::Save(SavedRun::BoardKey, std::vector{turret(0, 1, 1), turret(-1, 2, 1), turret(2, 70, 1), unknown,
                                                    turret(2, 2, 99), turret(2, 2, 1), ice});
    SaveStore::Save(SavedRun::SessionKey, GameplaySessionData{.ballCount = 3, .waveNo = 500, .playerHealth = 1e9f});
    run.ExpectError("block not spawed");
    CarryOn(run);
    const GridManager& board = *GridManager::Instance();
    CHECK(board.Pieces(BlockType::Unit).size() == 1);
    CHECK(Looks(board.At(2, 2)->CellBlock) == "Turret5" + Printed(std::vector{Direction::Up, Direction::Left}));
    CHECK(board.At(0, 1)->CellBlock->IsPipe());
    CHECK(!board.At(3, 3)->IsPlacable);
    CHECK(WaveManager::Instance()->IsLastWave());
    CHECK(run.Wall() == WallManager::Instance()->MaxHealth());
    CHECK(UIOptionPanel::Instance()->uiBallPurchaseOption->PurchaseCount() == 2);
    board.At(3, 3)->CellBlock->Get<BreakableBlock>()->OnBreak();
    CHECK(board.Pieces(BlockType::Unit).size() == 2);
}

TEST_CASE("a revive is remembered, but not the coins of the wave that must be fought again; it is still one battle") {
    TestRun run;
    const auto battles = [] {
        return NakamaManager::GetData<CloudStatsData>().GetStatInt(StatEnum::MainStageChallenge);
    };
    const float coins = run.Coins();
    run.Fight();
    CoinManager::Instance()->AddCoin(40);
    run.BreakWall();
    run.Tap("Watch");
    REQUIRE(run.RunUntil([] { return !GameManager::Instance()->UIRevive->IsOffered(); }));
    const float wall = run.Wall();
    CarryOn(run);
    CHECK(GameManager::Instance()->UIRevive->GetReviveCount() == 1);
    CHECK(run.Wall() == wall);
    CHECK(run.Coins() == coins);
    CHECK(battles() == 1);
    CHECK(WeeklyProgress(MissionTaskType::Revive_Times) == 1);
    run.Fight();
    run.BreakWall();
    CHECK(run.Shows("Watch"));
}

TEST_CASE("the gargoyle's second shard freezes a tower") {
    TestRun run;
    DoWithoutSkills();
    AutoPlayer player(1);
    const Routine play = player.PlayBattle();
    REQUIRE(run.RunUntil([] { return GameManager::IsInState(GameState::Gameplay); }));
    EnemyManager::Instance()->SpawnEnemyPrefab(Ref(Content::Get<TemplateFile>("combat/enemies/Boss9")));
    const UnitBase& tower = *GridManager::Instance()->Pieces(BlockType::Unit)[0]->Get<UnitBase>();
    CHECK(run.RunUntil([&] { return tower.IsFrozen(); }, 15));
    CHECK(run.RunUntil([&] { return !tower.IsFrozen(); }, 5));
}
