#include "skills/collection/CommanderDataManager.h"

void RegisterCommanderCollection() { Content::Register<CommanderDataManager>(); }
