#include "assets/Content.h"
#include "lobby/screens/tutorials/RewardTutorials.h"
#include "lobby/screens/tutorials/RosterTutorials.h"
#include "lobby/screens/tutorials/TutorialManager.h"

void RegisterLobbyTutorials() {
    Content::Register<ArtifactTutorial>();
    Content::Register<BasicFundTutorial>();
    Content::Register<BasicOfflineTutorial>();
    Content::Register<ChapterBoxTutorial>();
    Content::Register<ChestOpenTutorial>();
    Content::Register<CommanderSelectedTutorial>();
    Content::Register<DeckBuildTutorial>();
    Content::Register<TowerUpgradeTutorial>();
    Content::Register<TutorialManager>();
}
