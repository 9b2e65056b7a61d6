#pragma once
#include "assets/Content.h"
#include "scene/WiredEvent.h"

// A moment that has a name: a button is pressed, a chest opens, a reward lands. Who announces it doesn't know who
// listens; most are heard by the AudioManager, which plays their sounds.
class Signal : public Asset {
public:
    static void Describe(Description& signal);
    template <auto Operation, class Target, class... Bound> void AddListener(Target* target, Bound... bound) {
        _emitted.Add<Operation>(target, bound...);
    }
    // However often it was added.
    template <auto Operation, class Target> void RemoveListener(Target* target) {
        _emitted.RemoveEach<Operation>(target);
    }
    void RemoveAllListeners() { _emitted.RemoveAll(); }
    void Emit() const;

private:
    // The listeners that its own file wires: other signals. They hear it first, and nobody can remove them.
    std::vector<Ref<Signal>> _emits;
    mutable bool _isPassingOn = false;
    Event<> _emitted;
};

// Of a field that may be left empty.
inline void Emit(const Signal* signal) {
    if (signal) signal->Emit();
}

// Lets templates bind a signal to buttons and animations.
class SignalEmitter : public Component {
public:
    static void Describe(Description& emitter);
    void EmitSignal() { Emit(signal); }

    Ref<Signal> signal;
};

// What one object does when a signal is emitted.
struct CustomEventsForSignals {
    static void Describe(Description& pair);
    Ref<Signal> signal;
    WiredEvent<> OnEmittedSignal;
};

class SignalReceiver : public Component {
public:
    static void Describe(Description& receiver);
    std::vector<CustomEventsForSignals> customEventsForSignals;

private:
    void OnWake() override;
    void React(size_t pair) { customEventsForSignals[pair].OnEmittedSignal.Raise(); }
};
