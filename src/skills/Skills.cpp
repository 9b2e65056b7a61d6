#include "skills/Skills.h"
#include "assets/Content.h"
#include "skills/CommanderDataManager.h"

void RegisterSkills() { Content::Register<CommanderDataManager>(); }
