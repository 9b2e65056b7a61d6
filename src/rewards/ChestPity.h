#pragma once
#include "config/RewardCells.h"

struct ChestPityConfig;

// The shop's chest with a guaranteed card: sells one draw, or ten at once.
struct ChestPity {
    enum class Purchase { One = 10000, Ten = 10001 };  // their rows in ChestPityConfig

    static bool IsOpen();
    static const ChestPityConfig& Config(Purchase purchase = Purchase::One);
    static ResourceType Currency();  // of both prices
    static bool CanAfford(Purchase purchase);
    static int CardsOfOneDraw();  // at least
    static int DrawsCounted();    // towards the guaranteed card
    static int DrawsLeft();       // until it, that draw included

    // Pays, grants the cards and has them shown. A player who can't pay is offered gems instead.
    static bool Buy(Purchase purchase);
    static void ReportShortage();
};
