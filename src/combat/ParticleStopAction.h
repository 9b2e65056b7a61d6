#pragma once
#include "scene/WiredEvent.h"

// What follows when the effect beside it is over; often the way back to a pool.
class ParticleStopAction : public Component {
public:
    static void Describe(Description& action);
    WiredEvent<> OnStop;

private:
    void OnWake() override;
    void OnStopped() { OnStop.Raise(); }
};
