#include "toolkit/Signal.h"

void Signal::Describe(Description& signal) { signal.Fields<&Signal::_emits>(); }

void Signal::Emit() const {
    if (_isPassingOn) return;  // signals that emit each other
    _isPassingOn = true;
    for (const Signal& other : Living(_emits)) other.Emit();
    _isPassingOn = false;
    _emitted.Raise();
}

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
