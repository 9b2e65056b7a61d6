#include "toolkit/Register.h"
#include "toolkit/EzPool.h"
#include "toolkit/KTimer.h"
#include "toolkit/Print.h"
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
    Content::Register<EzPool>();
    Content::Register<EzPoolObject>();
    Content::Register<EZPoolManager>();
    Content::Register<KTimerManager>();
    Content::Register<Print>();
    Content::Register<Signal>();
    Content::Register<SignalEmitter>();
    Content::Register<SignalReceiver>();
    Content::Register<Timer>();
    Content::Register<UniqueKey>();
    RegisterToolkitAudio();
    RegisterToolkitEvents();
    RegisterToolkitMotion();
    RegisterToolkitRewards();
    RegisterToolkitScreen();
    RegisterToolkitValues();
}
