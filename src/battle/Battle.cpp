#include "battle/Battle.h"

void RegisterBattle() {}
