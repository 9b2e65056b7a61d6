#pragma once
#include "toolkit/Singletons.h"

class LevelData;

// Helps players who keep losing: a factor on all damage that targets take, chosen for each run from the stage's
// allowance of attempts, the deck's power and the defeats in a row.
class APSManager : public SingletonNonpersistent<APSManager> {
public:
    static void Describe(Description& manager);

    void Initialize();
    void OnWaveStart(int waveIndex);
    void OnGameEnd(bool isWin);
    static void ForgetDefeats();
    static float GetExtraDamageMultiplier();  // 1 without a battle

    void CalculateCurrentPower();
    int CalculateAPS();
    float RequiredPower() const;
    float PowerDifference() const { return CurrentPower - RequiredPower(); }

    int FailCount = 0;  // defeats in a row before this run
    int RemainingAttemptCount = 0;
    float CurrentPower = 0;  // of the whole deck
    int APS = 0;             // attempts that the stage allows

private:
    void OnStart() override;
    float winPowerDamageMultiplier = 1;
    float _extraDamageMultiplier = 1, _targetExtraDamageMultiplier = 1;  // of the first waves, and of the later ones
    float _currentExtraDamageMultiplier = 1;
};
