#pragma once
#include "scene/SceneObject.h"

// A part of the fight that can be paused by itself, while the others go on. Enabling it ends its pause, unless an heir
// has an enable step of its own.
class ProcessedModule : public Component {
public:
    static void Describe(Description& module);
    bool IsPaused() const { return _isPaused; }
    void SetPaused(bool isPaused);  // tells each time, also when nothing changes

    bool UnpauseOnEnable = true;

private:
    void OnEnable() override;
    bool _isPaused = false;

public:
    Event<> Paused, Unpaused;
};

// Takes one out of a pass's list. Its place stays empty until the next pass begins, so that one that runs can go on.
template <class T>
void Leave(std::vector<Ref<T>>& list, const T& one) {
    for (Ref<T>& known : list)
        if (known == &one) known = nullptr;
}

// Two switches for the whole fight; the controllers in the scene apply them.
namespace CombatProcessManager {
inline Event<bool> OnSetCombatProcess, OnSetMovementProcess;
inline void SetCombatProcess(bool process) { OnSetCombatProcess.Raise(process); }
inline void SetMovementProcess(bool process) { OnSetMovementProcess.Raise(process); }
}

// Pauses the modules that it lists when the fight, or its movement, is switched off.
class ProcessedModulesController : public Component {
public:
    static void Describe(Description& controller);

private:
    void OnEnable() override;
    void OnDisable() override;
    void SetCombatProcess(bool process);
    void SetMovementProcess(bool process);

    std::vector<Ref<ProcessedModule>> combatModules, movementModules;
};
