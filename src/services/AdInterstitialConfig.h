#pragma once

// How often an ad may come between two battles. None come yet.
struct AdInterstitialConfig {
    static void Load() {}
};
