#include "Player.h"
#include "config/tables/ProgressTables.h"
#include "roster/ArtifactManager.h"
#include "roster/LevelRise.h"
#include "roster/PlayerLevelManager.h"
#include "save/documents/CloudCommanderData.h"
#include "save/documents/CloudData.h"
#include "skills/collection/CommanderDataManager.h"
#include "toolkit/screen/CommonStuffs.h"
#include "toolkit/screen/UIFocus.h"

// The first levels take 45, 45, 60 and 72 experience; the second and the fourth bring a box with 150 gold.
constexpr int ThreeLevelsAndABit = 45 + 45 + 60 + 22, Wren = 1;

static bool IsSpotlightOn() { return CommonStuffs::Instance()->UIFocus->IsEnabled(); }

static void OpenRoad(TestGame& game) {
    REQUIRE(game.RunUntil(IsSpotlightOn, 10));
    game.Drag({200, 1830}, {200, 1830});  // a tap into it
}

TEST_CASE("experience waits in the player's box, which leads him to his road") {
    TestGame game(Player(1));
    Saved<CloudPlayerLevelData>().AddExp(44);
    CHECK(game.Shows("44/45"));
    game.Run(3);
    CHECK(!IsSpotlightOn());

    Saved<CloudPlayerLevelData>().AddExp(ThreeLevelsAndABit - 44);
    CHECK(game.Shows("22/72"));
    CHECK(PlayerLevelManager::GetCurrentLevel() == 1);
    CHECK(PlayerLevelManager::GetMaxUnitLevel() == 3);
    CHECK(!ArtifactManager::Instance().Unlock());

    OpenRoad(game);
    CHECK(game.Shows("Your level"));
    CHECK(game.RunUntil([] { return !IsSpotlightOn(); }, 2));
    CHECK(PlayerLevelManager::GetCurrentLevel() == 4);
    CHECK(PlayerLevelManager::GetMaxUnitLevel() == 6);
    CHECK(ArtifactManager::Instance().Unlock());
}

TEST_CASE("whoever raises the common towers of his first deck as far as his level lets him reaches the next one") {
    TestGame game(Player(1));
    constexpr int LastNarrowCap = 20;  // above it he has many more towers to raise
    int required = 0;
    for (const PlayerLevelConfig& level : ConfigManager::GetConfig<PlayerLevelConfigTable>()->Rows()) {
        required += level.ExpRequired;
        if (level.UnitMaxLevel == LastNarrowCap) break;
        int earned = 0;
        for (const auto& unit : Roster().GetUnlockedUnits())
            for (int from = 1; unit->rarityType == RarityType::Common && from < level.UnitMaxLevel; ++from)
                earned += CloudUnitData::GetPlayerLevelExpByUnitUpgrade(from, unit->rarityType);
        CAPTURE(level.Id);
        CHECK(earned >= required);
    }
}

TEST_CASE("levels and their boxes are the player's before the show, and stay his when the game ends in it") {
    TestGame game(Player(1));
    Saved<CloudPlayerLevelData>().AddExp(ThreeLevelsAndABit);
    OpenRoad(game);
    CHECK(Gold() == 400);
    game.Run(1);
    game.Restart();
    CHECK(PlayerLevelManager::GetCurrentLevel() == 4);
    CHECK(PlayerLevelManager::GetCurrentExp() == 22);
    CHECK(Gold() == 400);
    CHECK(game.RunUntil([] { return CommanderDataManager::IsCommanderUnlock(Wren); }, 10));
}

TEST_CASE("the show can be skipped but not closed; the news and the boxes follow, and the commander when it closes") {
    TestGame game(Player(1));
    Saved<CloudPlayerLevelData>().AddExp(ThreeLevelsAndABit);
    OpenRoad(game);
    game.Run(0.5f);
    CHECK(!Interface::Tap(*Interface::FindShown("Close")));
    game.Tap("Tap to skip");
    CHECK(game.Shows("Level up!", 1));
    game.Tap("Tap to continue");
    CHECK(game.Shows("x400"));
    game.Tap("Collect");
    CHECK(!CommanderDataManager::IsCommanderUnlock(Wren));
    game.Tap("Close");
    CHECK(game.RunUntil([] { return CommanderDataManager::IsCommanderUnlock(Wren); }, 10));
    CHECK(Gold() == 400);
}

TEST_CASE("a new player's commander waits for his level, also when the game starts again in a later chapter") {
    TestGame game({.isNewcomer = true});
    Saved<CloudChapterData>().UpdateChapterInfo(4, 0, 20);
    game.Restart();
    CHECK(!CommanderDataManager::IsCommanderUnlock(Wren));
}

TEST_CASE("what a file says of commanders is brought into range") {
    TestGame game(Player(1, 0, {{"CloudCommanderData", R"({"cmd_d": {"1": {"cmd_d_lv": -3, "cmd_d_cn": -40}}})"}}));
    CommanderDataManager::Instance()->ChangeCommanderCard(Wren, 5);
    const CloudCommanderDataConfig wren = Saved<CloudCommanderData>().GetCommanderSaveInfo(Wren);
    CHECK(wren.Level == 1);
    CHECK(wren.CardNumber == 5);
}

TEST_CASE("a level that only another version's table knows is kept") {
    TestGame game(Player(45));
    game.ExpectError("Cannot find player level config for level 45");
    game.Tap("TowerTab");
    CHECK(Saved<CloudPlayerLevelData>().Level == 45);
    CHECK(PlayerLevelManager::GetMaxUnitLevel() == 30);
}

TEST_CASE("the last level can't be left, and only completed levels give their bonuses") {
    TestGame game(Player(3));
    CloudPlayerLevelData& player = Saved<CloudPlayerLevelData>();
    CHECK(player.GetAttributeBonus(PlayerLevelAttributeType::WallHp) == 4);
    CHECK(player.GetAttributeBonus(PlayerLevelAttributeType::CritDamage) == 0);

    player.AddExp(1'000'000);
    const LevelRise rise = LevelRise::Take();
    CHECK(rise.to == 40);
    CHECK(player.GetAttributeBonus(PlayerLevelAttributeType::WallHp) == 42 + 8 * 6);
    CHECK(game.Shows("MAX"));
    CHECK(LevelRise::Take().rewards.IsEmpty());
    game.Run(3);
    CHECK(!IsSpotlightOn());
}
