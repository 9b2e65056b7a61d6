#include "core/ui/UIEffects.h"
#include "core/ui/UIGridView.h"

void RegisterCoreUi() {
    Content::Register<ShaderTime>();
    Content::Register<UIEffectRefresher>();
    Content::Register<UIGridView>();
}
