#include "core/ui/UIEffect.h"
#include "core/ui/UIGridView.h"

void RegisterCoreUi() { Content::Register<ShaderTime, UIEffect, UIEffectRefresher, UIGridView>(); }
