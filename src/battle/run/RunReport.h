#pragma once

// Gathers what analytics learns of a run.
struct RunReport {
    static void OnGameStarted();             // a wave begins
    static void OnGameFinished(bool isWin);  // a wave is cleared, or the run is over
};
