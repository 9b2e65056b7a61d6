#pragma once
#include "lobby/screens/tutorials/TutorialActionBase.h"

// The tutorials that make the player stronger.

// A tutorial that takes place among the towers' cards.
class ArmoryTutorial : public TutorialActionBase {
public:
    static void Describe(Description& tutorial);

protected:
    Routine LeadToArmory();

private:
    Ref<SceneObject> _unitTabRect;
    Ref<Toggle> _armoryToggle;  // the tab may have been left on its commanders
};

// Upgrades the first tower that can be paid for, and leads back into battle.
class TowerUpgradeTutorial : public ArmoryTutorial {
public:
    static void Describe(Description& tutorial);

private:
    Need GetNeed() override;
    Routine Teach() override;

    Ref<SceneObject> _battleTabRect, _battleBtnRect;
};

// Swaps a tower from the storage into a full deck.
class DeckBuildTutorial : public ArmoryTutorial {
    Need GetNeed() override;
    Routine Teach() override;
};

// Researches a first artifact and equips it.
class ArtifactTutorial : public TutorialActionBase {
public:
    static void Describe(Description& tutorial);

private:
    bool IsFeatureOn() const override;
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
    State AtDeadEnd() const override;  // it is not tried a second time

    Ref<SceneObject> _unitTabRect, _commanderTabButton;
    int _commanderConfigId = 2;
};
