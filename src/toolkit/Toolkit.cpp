#include "toolkit/Toolkit.h"

void RegisterToolkit() {}
