#pragma once
#include "toolkit/Singletons.h"

// The saved progress holds the numbers.
enum class TutorialStepType {
    None,
    ChapterBox,
    TowerUpgrade,
    DeckBuild,
    ChestOpen,
    Fund,
    Offline,
    CommanderSelected,
    Artifact
};

// The lobby's tutorials, of which one runs at a time. A walk offers each of them in turn to begin; whenever one ends,
// there is another walk.
class TutorialManager : public SingletonNonpersistent<TutorialManager> {
public:
    static void Describe(Description& manager);

    void Initialize() { RefreshTutorials(); }  // a walk, in the next frame
    void StartTutorialOfType(TutorialStepType type);
    void StopTutorials();
    bool HasPendingTutorial() const;  // also one whose time hasn't come, but none of a feature that is switched off
    bool IsBusy() const { return CurrentTutorialStep != TutorialStepType::None || _waitingWalks > 0; }
    bool HoldsScreen() const;  // a lesson may still show the way when it has been recorded

    void OnTutorialStepComplete(TutorialStepType type);
    void OnTutorialGivenUp();  // unrecorded: it is offered again at the next visit

    TutorialStepType CurrentTutorialStep = TutorialStepType::None;
    Event<TutorialStepType> TutorialStepCompleted;

private:
    Routine RefreshTutorials();

    std::vector<Ref<class TutorialActionBase>> _tutorialActions;  // in the order of a walk
    int _waitingWalks = 0;
};
