#include "config/Config.h"

void RegisterConfig() {}
