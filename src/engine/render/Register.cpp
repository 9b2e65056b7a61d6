#include "assets/Content.h"

void RegisterRender() {}
