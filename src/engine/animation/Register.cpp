#include "assets/Content.h"

void RegisterAnimation() {}
