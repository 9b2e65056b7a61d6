#include "skills/Register.h"
#include "assets/Content.h"
#include "skills/SelectedSkillsManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillTimerManager.h"

// Each in its folder's Register.cpp.
void RegisterCommanderCollection();
void RegisterAbilities();
void RegisterSkillScreens();

void RegisterSkills() {
    RegisterCommanderCollection();
    RegisterAbilities();
    RegisterSkillScreens();

    Content::Register<SelectedSkillsManager>();
    Content::Register<SkillChoiceManager>();
    Content::Register<SkillTimerManager>();
}
