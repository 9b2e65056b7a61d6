/*
 * Plays whole battles and checks the order of their phases and that their end is final. A Story
 * listens to the events of GameManager and writes them into one line, which is compared with the
 * expected one. When a Story is made, or its text cleared, decides where the tale begins. After an
 * end the cases run on for some seconds, so that a timer still pending would show itself.
 */
#include "TestBattle.h"
#include "battle/TimeManager.h"
#include "battle/WallManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/shop/UIRevive.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "render/Display.h"
#include "store/Preferences.h"

// What a battle tells of itself, in one line.
struct Story : Tracked {
    Story() {
        GameManager::OnGameStateChangeEvent.Add<&Story::OnState>(this);
        GameManager::OnShopShowEvent.Add<&Story::OnShopShow>(this);
        GameManager::OnShopHideEvent.Add<&Story::OnShopHide>(this);
        GameManager::OnWaveStartEvent.Add<&Story::OnWaveStart>(this);
        GameManager::OnWaveEndEvent.Add<&Story::OnWaveEnd>(this);
        GameManager::OnGameEndEvent.Add<&Story::OnGameEnd>(this);
    }
    void OnState(GameState state) { text += Text(ToNode(state).text, " "); }
    void OnShopShow() { text += "shown "; }
    void OnShopHide() { text += "hidden "; }
    void OnWaveStart(int wave) { text += Text("starts", wave, " "); }
    void OnWaveEnd(int wave) { text += Text("ends", wave, " "); }
    // No space follows, as the end of the game is the last word of a story; anything told after it
    // would stick to it and fail the comparison.
    void OnGameEnd(bool isWin) { text += isWin ? "won" : "lost"; }
    std::string text;
};

TEST_CASE("a battle goes from shop to wave to shop, and is won with its last wave") {
    TestBattle battle;
    // It listens before the battle first reaches the shop, so that the first opening is part of
    // the story.
    Story story;
    CHECK(battle.RunUntil(GameState::Shop));
    const int waves = WaveManager::Instance()->TotalWaveCount();
    REQUIRE(waves > 2);
    for (int wave = 0; wave < waves; ++wave) {
        CHECK(WaveManager::Instance()->CurrentWaveIndex == wave);
        battle.ClearWave();
    }
    std::string expected = "Shop shown ";
    // The shop hides before the state changes to Gameplay, and a wave ends in state before its
    // event. The last wave leads to GameEnd without another shop.
    for (int wave = 0; wave < waves; ++wave)
        expected += Text("hidden Gameplay starts", wave, " WaveEnd ends", wave,
                         wave < waves - 1 ? " Shop shown " : " GameEnd won");
    CHECK(story.text == expected);

    const LevelProgressManager& progress = *LevelProgressManager::Instance();
    // The win has moved the campaign on by a stage; after the defeat further down the stage is
    // still 0.
    CHECK(progress.CurrentChapterIndex == 1);
    CHECK(progress.CurrentStageIndex == 1);
    CHECK(GameManager::Instance()->IsWin);
}

TEST_CASE("the end of a battle is final") {
    TestBattle battle;
    // A count other than 0 shows both mistakes: a retreat that adds a defeat and one that clears
    // the count.
    Preferences::SetInt("qj_fail_count", 2);
    battle.Fight();
    battle.world.Run(3, 0.02f);
    Story story;
    GameManager& manager = *GameManager::Instance();
    manager.OnRetreat();
    CHECK(story.text == "GameEnd lost");
    CHECK(Preferences::GetInt("qj_fail_count") == 2);  // who leaves isn't defeated

    const int wavesCleared = LevelProgressManager::Instance()->IncrementalWaveIndex;
    // From here on everything that could still move a battle is tried after its end: dead enemies,
    // a finished wave, a fallen wall, a win, the shop, a revival. None may count a wave, raise a
    // shield or add a word to the story.
    battle.KillAll();
    WaveManager::Instance()->WaveEnd();
    CHECK(LevelProgressManager::Instance()->IncrementalWaveIndex == wavesCleared);
    WallManager::Instance()->OnTakeDamage(1e6f, {}, true);
    manager.OnGameEnd(true);
    manager.ShowShop();
    manager.OnShopHide();
    manager.OnWaveEnd(0);
    manager.OnRevive(true, 100);
    CHECK(!WallManager::Instance()->IsShieldActive());
    manager.SetGameState(GameState::Shop);
    battle.world.Run(5, 0.02f);
    CHECK(story.text == "GameEnd lost");
    CHECK(!manager.IsWin);
}

// Both times of leaving lie just before a shop would open: 0.7 seconds into the setup, and after a
// cleared wave. The five seconds that follow would let a delayed opening happen.
TEST_CASE("who leaves while the battle is set up, or before the shop opens again, sees no more shop") {
    for (const bool isLater : {false, true}) {
        TestBattle battle;
        Story story;
        if (isLater) battle.ClearWave();
        else battle.world.Run(0.7f, 0.02f);
        // Clearing a wave has already filled the story, and only what follows the retreat matters.
        story.text.clear();
        GameManager::Instance()->OnRetreat();
        battle.world.Run(5, 0.02f);
        CHECK(story.text == "GameEnd lost");
    }
}

TEST_CASE("when the wall falls and the player gives up, the battle is lost") {
    TestBattle battle;
    battle.Fight();
    // The count may be above 0 from earlier battles, so only its growth is checked.
    const int defeats = APSManager::Instance()->FailCount;
    WallManager::Instance()->OnTakeDamage(1e6f, {}, true);
    GameManager::Instance()->UIRevive->OnClickGiveUp();
    CHECK(GameManager::IsInState(GameState::GameEnd));
    CHECK(APSManager::Instance()->FailCount == defeats + 1);
    CHECK(LevelProgressManager::Instance()->CurrentStageIndex == 0);
    // Giving up also has to release the pause, or the result would be shown in standing time.
    CHECK(!TimeManager::Instance()->IsGamePaused());
    CHECK(Time::Scale() == 1);
    battle.world.Run(5, 0.02f);
    for (const EnemyEntity& enemy : Living(EnemyManager::Instance()->AliveEnemyList))
        CHECK(!enemy.Object().IsActive());  // nobody fights on behind the result
}

TEST_CASE("a battle waits for the player while he has put the game away") {
    TestBattle battle;
    battle.Fight();
    Display::OnAwayEvent.Raise(true);
    const double before = Time::Game();
    // These five seconds pass in the world's frames but not in game time, which the battle goes
    // by.
    battle.world.Run(5, 0.02f);
    CHECK(Time::Game() == before);
    Display::OnAwayEvent.Raise(false);
    battle.world.Run(1, 0.02f);
    CHECK(Time::Game() > before);
}

TEST_CASE("a wave is over when the last enemy is dead, whoever brought it") {
    TestBattle battle;
    battle.Fight();
    WaveManager& waves = *WaveManager::Instance();
    const int announced = waves.RemainingEnemyOnCurrentWave;
    // Only the count grows, no enemy appears. It stands for one that a wave has to wait for
    // although killing all that are there doesn't remove it.
    waves.OnSpawnExtraEnemy();
    CHECK(waves.RemainingEnemyOnCurrentWave == announced + 1);
    // Enemies arrive over time, so they are killed again at every check until only the extra one
    // is owed.
    CHECK(battle.RunUntil([&] {
        battle.KillAll();
        return waves.RemainingEnemyOnCurrentWave == 1;
    }));
    battle.world.Run(2, 0.02f);
    CHECK(GameManager::IsInState(GameState::Gameplay));
    // Reporting the last one as missing ends the wave at once, without another frame.
    waves.OnEnemyMissing();
    CHECK(GameManager::IsInState(GameState::WaveEnd));
}
