#pragma once
#include "lobby/screens/tutorials/TutorialActionBase.h"

// The tutorials that make the player stronger.

// Upgrades the first tower that can be paid for, and leads back into battle.
class TowerUpgradeTutorial : public TutorialActionBase {
public:
    static void Describe(Description& tutorial);

private:
    Need GetNeed() override;
    Routine Teach() override;

    Ref<SceneObject> _unitTabRect, _battleTabRect, _battleBtnRect;
};

// Swaps a tower from the storage into a full deck.
class DeckBuildTutorial : public TutorialActionBase {
public:
    static void Describe(Description& tutorial);

private:
    Need GetNeed() override;
    Routine Teach() override;

    Ref<SceneObject> _unitTabRect;
};

// Researches a first artifact and equips it.
class ArtifactTutorial : public TutorialActionBase {
public:
    static void Describe(Description& tutorial);

private:
    Need GetNeed() override;
    Routine Teach() override;

    Ref<SceneObject> _artifactTabRect;
    float _revealSeconds = 5;  // that the research takes to show what it found
};

// Selects the second commander once he has joined.
class CommanderSelectedTutorial : public TutorialActionBase {
public:
    static void Describe(Description& tutorial);

private:
    Need GetNeed() override;
    Routine Teach() override;
    void OnDeadEnd() override { OnTutorialComplete(); }  // it is not tried a second time

    Ref<SceneObject> _unitTabRect, _commanderTabButton;
    int _commanderConfigId = 2;
};
