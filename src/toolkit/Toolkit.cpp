#include "toolkit/Toolkit.h"
#include "toolkit/EzPool.h"
#include "toolkit/KTimer.h"
#include "toolkit/Signal.h"
#include "toolkit/Timer.h"

// Each in its folder's Register.cpp.
void RegisterToolkitAudio();
void RegisterToolkitEvents();
void RegisterToolkitMotion();
void RegisterToolkitRewards();
void RegisterToolkitScreen();
void RegisterToolkitValues();

void RegisterToolkit() {
    Content::Register<EzPool, EzPoolObject, EZPoolManager, KTimerManager, Signal, SignalEmitter, SignalReceiver, Timer, UniqueKey>();
    RegisterToolkitAudio();
    RegisterToolkitEvents();
    RegisterToolkitMotion();
    RegisterToolkitRewards();
    RegisterToolkitScreen();
    RegisterToolkitValues();
}
