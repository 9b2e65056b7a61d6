#include "services/Services.h"

void RegisterServices() {}
