#pragma once
#include "battle/run/InGameShopOptionSaver.h"
#include "scene/SceneObject.h"

// Keeps an unfinished run, so that it can be resumed. It keeps none yet: every run is a new one.
class GameplayBattleProgressSaver : public Component {
public:
    bool IsPreviousSavedGameAvailable() const { return false; }
    int GetBallCount() const { return 1; }
    int GetCurrentWaveIndex() const { return 0; }
    int GetCoinAmount() const { return 0; }
    int GetReviveCount() const { return 0; }
    void SetResumeAvailable(bool) {}
    void ReadyForSavePlayerSessionData() {}

    InGameShopOptionSaver inGameShopOptionSaver;
};
