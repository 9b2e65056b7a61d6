#include "assets/Content.h"
#include "skills/abilities/UnitAbilityHandler.h"

void RegisterAbilities() { Content::Register<UnitAbilityHandler>(); }
