/*
 * Drives the developers' tools in a running game: how a players' build unlocks them, what the
 * commands do, and what analytics hears. Tester plays the person at the screen and keeps the
 * events tracked while it lives, which the grant and wave cases read afterwards. Commands are
 * given by label or run straight from their list, and results are read from the game's managers,
 * from the saved files or from the gathered events.
 */
#include "TestGame.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WaveManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/enemies/EnemyManager.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "core/DeveloperCommand.h"
#include "input/Pointer.h"
#include "rewards/ResourceManager.h"
#include "services/debug/DebugPanel.h"
#include "services/debug/DeveloperCommands.h"
#include "services/sdk/OstrelKit.h"
#include "skills/RunValues.h"
#include "skills/SkillTimerManager.h"
#include "skills/SuperChestManager.h"
#include "store/DataFolder.h"
#include "ui/Widgets.h"
#include <filesystem>

namespace {
struct Tester : TestGame, Tracked {
    explicit Tester(Opening opening) : TestGame(std::move(opening)) {
        // Subscribed after the base constructor has run, so events tracked during that constructor
        // are not in the list.
        OstrelKit::OnEventTracked.Add<&Tester::Note>(this);
    }
    void Note(std::string_view name, const Node& properties) { events.emplace_back(name, properties); }

    // Five taps on one spot with a pause after each. At the default 0.1 they take about half a
    // second, and the pause decides whether they count as one knock.
    void Knock(float pause = 0.1f) {
        for (int i = 0; i < 5; ++i) {
            Pointer::Press({40, 1910});
            Pointer::Release();
            Run(pause);
        }
    }
    // Calls the handler directly, so a code can be entered even while no prompt is on the screen.
    void Enter(const char* code) {
        Find<DebugPanelOppener>()->OnPasswordInput(code);
        Run(0.4f);
    }
    void Hotkey(char letter) {
        Keyboard::Press(Keyboard::WithControl + letter);
        Run(0.1f);
    }
    void Command(std::string_view label) {
        // Run finds a command by its label alone, so a label that is missing or given twice must
        // stop the test here.
        REQUIRE(std::ranges::count(DeveloperCommand::All(), label, &DeveloperCommand::label) == 1);
        DeveloperCommand::Run(label);
    }
    // Returns in the Shop state, which callers rely on when they read the coins or hide the shop
    // next. Skill timer and chest drops are switched off only after that, once the battle exists.
    void EnterBattle() {
        Open("Battle");
        REQUIRE(RunUntil([] { return GameManager::IsInState(GameState::Shop); }));
        SkillTimerManager::Instance()->SetEnabled(false);
        SuperChestManager::Instance().StopDropping();
    }

    std::vector<std::pair<std::string, Node>> events;
};
}

TEST_CASE("a players' build opens the developers' tools only with its access code") {
    Tester game({.chapter = 2});
    game.EnterBattle();
    const float coins = CoinManager::Instance()->CurrentCoinAmount();
    DebugPanelOppener& door = *Find<DebugPanelOppener>();
    door.Guard("", false);
    game.Knock();
    game.Enter("");
    game.Hotkey('d');
    CHECK(game.Hides("Access code", 0));
    CHECK(game.Hides("GodMode", 0));

    door.Guard("083", false);
    // Pauses of 1.6 seconds spread the five taps over eight seconds, too slow to bring up the
    // prompt. The same taps at 0.1 do bring it up.
    game.Knock(1.6f);
    CHECK(game.Hides("Access code", 0));
    game.Knock();
    CHECK(game.Shows("Access code", 1));
    // A wrong code also blocks the right one for a while: 083 is refused 0.4 seconds after 082,
    // but accepted once another 1.4 seconds have gone by.
    game.Enter("082");
    game.Enter("083");
    CHECK(game.Hides("GodMode", 0));
    CHECK(CoinManager::Instance()->CurrentCoinAmount() == coins);
    game.Run(1);
    game.Enter("083");
    CHECK(game.Shows("GodMode", 1));
    // The same hotkey did nothing before the code was accepted; now it pays 50 coins.
    game.Hotkey('d');
    CHECK(CoinManager::Instance()->CurrentCoinAmount() == coins + 50);
}

TEST_CASE("every command can be given in the lobby and in a battle, and none of its grants is reported") {
    Tester game({.chapter = 4});
    for (const bool isInBattle : {false, true}) {
        if (isInBattle) game.EnterBattle();
        for (const DeveloperCommand& command : DeveloperCommand::All()) {
            if (command.label == "DeleteData" || command.group == "Chapter & Stage" || command.group == "Battle")
                continue;
            // Taken anew for each command, so that a change made by an earlier one can't hide a
            // skill command that does nothing.
            const std::string before = Printed(RunValues::Current());
            command.run();
            CAPTURE(command.label);
            if (isInBattle && command.group == "Skill" && !command.label.starts_with("Choose"))
                CHECK(Printed(RunValues::Current()) != before);
        }
        game.Run(1);
    }
    // One grant of 999999 in the lobby and one in the battle make at least 1999998; whatever keys
    // the player had before come on top.
    CHECK(ResourceManager::GetRemainingAmount(ResourceType::Key_Large) >= 2 * 999999);
    CHECK(std::ranges::none_of(game.events, [](const auto& event) { return event.first == "item_transaction"; }));
}

TEST_CASE("deleting all data follows no link, and a chapter that is typed must exist") {
    namespace files = std::filesystem;
    Tester game({.chapter = 3});
    const files::path outside = DataFolder::Path() + "-outside";
    files::create_directories(outside / "kept");
    // The link sits inside the data folder and points to a folder beside it, so a deletion that
    // followed it would reach `kept`.
    files::create_directory_symlink(outside, DataFolder::PathOf("link"));
    // There is no chapter -4, so the command must leave the current chapter at 3.
    DeveloperCommands::ChapterIndex = -4;
    game.Command("SET Chapter & STAGE");
    CHECK(LevelProgressManager::Instance()->CurrentChapterIndex == 3);
    game.Command("DeleteData");
    CHECK(game.RunUntil([&] { return game.SceneName() == "Battle"; }));
    CHECK(!files::exists(DataFolder::Path() + "/link"));
    // Removes the outer folder and counts what was still there: 2 stands for the folder itself and
    // `kept`, so neither was deleted through the link.
    CHECK(files::remove_all(outside) == 2);
}

TEST_CASE("a run tells analytics of each wave, of its end and of what it paid, in that order") {
    Tester game({.chapter = 2, .stage = 1});
    ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false;  // so that the run pays gold
    game.EnterBattle();
    // Cleared while the shop is open, so the first start in the list below is the one sent when
    // the shop is hidden.
    game.events.clear();
    // Spending 7 coins in the first wave and none in the second shows that the amount used is
    // counted per wave.
    CoinManager::Instance()->ReduceCoin(7, false);
    GameManager::Instance()->OnShopHide();
    // The wave is won only when enemies are on the field, so the command ends a wave that is
    // really under way.
    REQUIRE(game.RunUntil([] { return EnemyManager::Instance()->AliveEnemyCount() > 0; }));
    game.Command("Win Wave");
    REQUIRE(game.RunUntil([] { return GameManager::IsInState(GameState::Shop); }));
    GameManager::Instance()->OnShopHide();
    game.Run(2);
    game.Command("Lose Battle");
    game.Run(3);

    std::vector<std::string> told;
    for (const auto& [name, properties] : game.events) {
        const auto value = [&](const char* key) { return properties.Find(key)->text; };
        if (name == "game_started")
            told.push_back(Text("start ", value("macro_level"), value("stage"), value("wave"), value("attempt_count")));
        if (name == "game_finished")
            told.push_back(
                Text("finish ", value("wave"), " ", value("complete"), " for ", value("in_game_currency_used")));
        if (name == "game_finished") CHECK(value("loadout").find(R"("key_a":{"id":")") != std::string::npos);
        if (name != "item_transaction" || value("item") != "coin") continue;
        told.push_back(Text(value("type"), " ", value("placement")));
        // Compares with the balance at the end of the run, which fits only because the run has a
        // single coin transaction.
        CHECK(value("balance") == Text(ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold)));
    }
    // The digits are level, stage, wave and attempt: 2211 is level 2, stage 2, wave 1, attempt 1,
    // and 2221 is the next wave of the same attempt. The opening's stage 1 is told as 2. The
    // reward comes last, after the lost wave is reported.
    CHECK(Printed(told) ==
          R"(["start 2211", "finish 1 true for 7", "start 2221", "finish 2 false for 0", "In game_end_reward"])");
}
