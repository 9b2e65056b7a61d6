#include "combat/ProcessedModule.h"

void ProcessedModule::Describe(Description& module) { module.Fields<&ProcessedModule::UnpauseOnEnable>(); }

void ProcessedModule::SetPaused(bool isPaused) {
    _isPaused = isPaused;
    (isPaused ? Paused : Unpaused).Raise();
}

void ProcessedModule::OnEnable() {
    if (UnpauseOnEnable) SetPaused(false);
}

void ProcessedModulesController::Describe(Description& controller) {
    controller.Fields<&ProcessedModulesController::combatModules, &ProcessedModulesController::movementModules>();
}

void ProcessedModulesController::OnEnable() {
    CombatProcessManager::OnSetCombatProcess.Add<&ProcessedModulesController::SetCombatProcess>(this);
    CombatProcessManager::OnSetMovementProcess.Add<&ProcessedModulesController::SetMovementProcess>(this);
}

void ProcessedModulesController::OnDisable() {
    CombatProcessManager::OnSetCombatProcess.Remove<&ProcessedModulesController::SetCombatProcess>(this);
    CombatProcessManager::OnSetMovementProcess.Remove<&ProcessedModulesController::SetMovementProcess>(this);
}

void ProcessedModulesController::SetCombatProcess(bool process) {
    for (ProcessedModule& module : Living(combatModules)) module.SetPaused(!process);
}
void ProcessedModulesController::SetMovementProcess(bool process) {
    for (ProcessedModule& module : Living(movementModules)) module.SetPaused(!process);
}
