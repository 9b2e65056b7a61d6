#pragma once

enum class AdInterstitialPlacement { WaveComplete = 2, LevelEndClose };

// How often an ad may come between two battles. None come yet.
struct AdInterstitialConfig {
    static void Load() {}
    static bool CanShowAdInterstitial(AdInterstitialPlacement) { return false; }
};
