#include "units/Units.h"

void RegisterUnits() {}
