#pragma once

class UnitData;
enum class ResourceType;

// What analytics learns of the game. It learns nothing yet.
struct GameEventManager {
    static void OnGameStarted() {}                              // a wave begins
    static void OnGameFinished([[maybe_unused]] bool isWin) {}  // a wave, or the run
    static void OnSpeedStateChange([[maybe_unused]] bool active) {}
    static void OnBuyNewBall([[maybe_unused]] int ballCount, ResourceType) {}
    static void OnUnitPlaceWithGem(const UnitData&) {}
};
