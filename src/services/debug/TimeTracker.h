#pragma once
#include "toolkit/Singletons.h"

// Measures how long each wave of a battle takes, in game time, and may show it.
class TimeTracker : public SingletonNonpersistent<TimeTracker> {
public:
    static void Describe(Description& tracker);

    bool TrackTime = false, ShowText = false;
    float TotalTime = 0;

private:
    void OnStart() override;
    void OnFrame() override;
    void OnWaveStart(int waveIndex);
    void OnWaveEnd();

    Ref<class Label> _text;
    std::string _pastWaves;  // their lines
    float _timer = 0;
    int _waveIndex = 0;
    bool _isWaveActive = false;
};
