#include "assets/Content.h"

void RegisterScene() {}
