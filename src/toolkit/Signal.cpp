#include "toolkit/Signal.h"

void SignalEmitter::Describe(Description& emitter) {
    emitter.Fields<&SignalEmitter::signal>();
    emitter.Operations<&SignalEmitter::EmitSignal>();
}

void CustomEventsForSignals::Describe(Description& pair) {
    pair.Fields<&CustomEventsForSignals::signal, &CustomEventsForSignals::OnEmittedSignal>();
}
void SignalReceiver::Describe(Description& receiver) { receiver.Fields<&SignalReceiver::customEventsForSignals>(); }

void SignalReceiver::OnWake() {
    for (size_t pair = 0; pair < customEventsForSignals.size(); ++pair)
        if (Signal* signal = customEventsForSignals[pair].signal)
            signal->AddListener<&SignalReceiver::React>(this, pair);
}
