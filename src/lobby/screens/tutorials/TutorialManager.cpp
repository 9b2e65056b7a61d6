#include "lobby/screens/tutorials/TutorialManager.h"
#include "lobby/screens/tutorials/TutorialActionBase.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"

void TutorialManager::Describe(Description& manager) { manager.Fields<&TutorialManager::_tutorialActions>(); }

Routine TutorialManager::RefreshTutorials() {
    ++_waitingWalks;
    co_await NextFrame();
    --_waitingWalks;
    for (TutorialActionBase& tutorial : Living(_tutorialActions))
        if (CurrentTutorialStep == TutorialStepType::None) tutorial.Init();
}

void TutorialManager::StartTutorialOfType(TutorialStepType type) {
    for (TutorialActionBase& tutorial : Living(_tutorialActions))
        if (tutorial.TutorialType == type) return tutorial.Init();
}

void TutorialManager::StopTutorials() {
    for (TutorialActionBase& tutorial : Living(_tutorialActions)) tutorial.Stop();
}

bool TutorialManager::HasPendingTutorial() const {
    return std::ranges::any_of(_tutorialActions,
                               [](const auto& tutorial) { return tutorial && tutorial->IsPending(); });
}

bool TutorialManager::HoldsScreen() const {
    return std::ranges::any_of(_tutorialActions,
                               [](const auto& tutorial) { return tutorial && tutorial->HoldsScreen(); });
}

void TutorialManager::OnTutorialStepComplete(TutorialStepType type) {
    NakamaManager::GetData<CloudTutorialData>().CompleteTutorial(static_cast<int>(type));
    if (CurrentTutorialStep == type) CurrentTutorialStep = TutorialStepType::None;
    RefreshTutorials();
    TutorialStepCompleted.Raise(type);
}

void TutorialManager::OnTutorialGivenUp() {
    CurrentTutorialStep = TutorialStepType::None;
    RefreshTutorials();
}
