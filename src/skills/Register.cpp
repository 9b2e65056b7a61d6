#include "skills/Register.h"
#include "skills/SelectedSkillsManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillTimerManager.h"

// Each in its folder's Register.cpp, or in SkillCommands.cpp.
void RegisterCommanderCollection();
void RegisterAbilities();
void RegisterBattleCommanders();
void RegisterSkillCards();
void RegisterSkillCommands();
void RegisterSkillViews();
void RegisterSkillScreens();

void RegisterSkills() {
    RegisterCommanderCollection();
    RegisterAbilities();
    RegisterBattleCommanders();
    RegisterSkillCards();
    RegisterSkillCommands();
    RegisterSkillViews();
    RegisterSkillScreens();

    Content::Register<SelectedSkillsManager>();
    Content::Register<SkillChoiceManager>();
    Content::Register<SkillChoiceSystem::SkillConfig>();
    Content::Register<SkillTimerManager>();
}
