#include "combat/Combat.h"

void RegisterCombat() {}
