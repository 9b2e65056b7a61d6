#pragma once

// What analytics learns of the game. It learns nothing yet.
struct GameEventManager {
    static void OnGameStarted() {}    // a wave begins
    static void OnGameFinished([[maybe_unused]] bool isWin) {}    // a wave, or the run
};
