#include "toolkit/values/FloatComponents.h"
#include "toolkit/values/Tweaker.h"
#include "toolkit/values/XYCurve.h"

void RegisterToolkitValues() {
    Content::Register<PersistentFloat, PersistentFloatCompare, PersistentFloatConnector, PersistentFloatDatabase, PersistentFloatModifierDynamic, PersistentFloatModifierStatic,
                      PersistentFloatOperation, TweakableDataUI, Tweaker, XYCurve>();
}
