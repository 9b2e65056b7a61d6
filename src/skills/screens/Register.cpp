#include "skills/screens/CommanderUnlockRoot.h"
#include "skills/screens/UiCommanderAbilityPanel.h"
#include "skills/screens/UiCommnaderManagerNew.h"

void RegisterSkillScreens() {
    Content::Register<CommanderProgress>();
    Content::Register<CommanderUnlockRoot>();
    Content::Register<UiCommanderAbilityItem>();
    Content::Register<UiCommanderAbilityPanel>();
    Content::Register<UiCommanderCardInfoNew>();
    Content::Register<UiCommnaderManagerNew>();
}
