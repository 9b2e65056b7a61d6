#include "assets/Content.h"

void RegisterUi() {}
