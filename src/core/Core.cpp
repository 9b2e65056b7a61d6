#include "core/Core.h"

void RegisterCore() {}
