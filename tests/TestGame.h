#pragma once
#include "app/Session.h"
#include <doctest/doctest.h>

// The game as it is shipped, started as a player starts it, without a display. It comes back from the start with the
// first scene open. Any error in the log that the test didn't expect fails it.
//     TestGame game({.chapter = 3, .save = {{"CloudFundData", "{...}"}}});
//     game.Tap("Tasks");
//     CHECK(game.Shows("Daily"));
class TestGame {
public:
    static constexpr float FrameSeconds = 0.02f, Patience = 10;
    static constexpr double Hour = 3600, Day = 24 * Hour;

    explicit TestGame(Opening opening = {});
    ~TestGame();

    World& GetWorld() { return _session.GetWorld(); }
    void Run(float seconds) { GetWorld().Run(seconds, FrameSeconds); }
    // Answers whether it came to that.
    bool RunUntil(const std::function<bool()>& hasCome, float seconds = 60);
    // However many days pass, no daily gift comes between, unless the test has saved when the last was taken.
    void Pass(double seconds);             // at once, with the game open: game.Pass(2 * TestGame::Day)
    void Restart(double secondsAway = 0);  // on the same data

    // A text is what a label says, or how an object is called. These wait for it a while.
    void Tap(std::string_view text);  // fails when it doesn't show or stays covered
    bool Shows(std::string_view text, float seconds = Patience);
    bool Hides(std::string_view text, float seconds = Patience);
    void Tap(SceneObject& element);
    void Drag(Vector from, Vector to);  // places on the screen

    std::string SceneName() const;
    void Open(std::string_view scene);  // "Lobby", "Battle" or "Offline", by the loading screen
    void WaitForScene();                // that is being loaded

    void ExpectError(std::string words) { _expectedErrors.push_back(std::move(words)); }  // in any lines with these

    Log::Capture log;

private:
    void PutOffGift(double secondsAway) const;

    const bool _getsGifts;
    Session _session;
    std::vector<std::string> _expectedErrors;
};
