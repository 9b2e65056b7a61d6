#include "services/ui/AdBreakDialog.h"

void RegisterServiceUi() { Content::Register<AdBreakDialog>(); }
