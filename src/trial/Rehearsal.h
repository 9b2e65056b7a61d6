#pragma once
#include <cstdint>

class World;

// Battles without a display, for tests and for whoever balances the campaign. The tables must be loaded.

// As a new player comes to that stage, but with all towers at that level.
void OpenBattle(World& world, int chapter, int stage, uint64_t seed, int towerLevel = 1);

struct Rehearsal {
    struct Board {
        int towers = 0, bouncers = 0, balls = 0;
    };
    std::vector<Board> boards;  // as each wave began
    bool isWon = false;
    bool isStuck = false;  // it never came to an end
    int wavesCleared = 0, waveCount = 0;
    float wallLeft = 0;     // a share
    float seconds = 0;      // of play at normal speed, the shopping included
    float waveSeconds = 0;  // of fighting, in an average wave
    float way = 0;          // a share: how far down the field the enemies are on average, at any moment of the fight
};
// By an AutoPlayer.
Rehearsal PlayStage(int chapter, int stage, uint64_t seed, int mostPurchases = 1000, int towerLevel = 1);
