#include "assets/Content.h"

void RegisterPhysics() {}
