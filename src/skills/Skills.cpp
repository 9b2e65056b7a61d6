#include "skills/Skills.h"
#include "assets/Content.h"
#include "skills/CommanderDataManager.h"
#include "skills/SelectedSkillsManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillTimerManager.h"

void RegisterSkills() { Content::Register<CommanderDataManager, SelectedSkillsManager, SkillChoiceManager, SkillTimerManager>(); }
