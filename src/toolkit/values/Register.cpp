/*
 * Makes the toolkit's value types known to the content system in one call, with a line for each
 * type, while the includes bring in their declarations.
 */
#include "toolkit/values/FloatComponents.h"
#include "toolkit/values/Tweaker.h"
#include "toolkit/values/XYCurve.h"

void RegisterToolkitValues() {
    Content::Register<PersistentFloat>();
    Content::Register<PersistentFloatCompare>();
    Content::Register<PersistentFloatConnector>();
    Content::Register<PersistentFloatDatabase>();
    Content::Register<PersistentFloatModifierDynamic>();
    Content::Register<PersistentFloatModifierStatic>();
    Content::Register<PersistentFloatOperation>();
    Content::Register<TweakableDataUI>();
    Content::Register<Tweaker>();
    Content::Register<XYCurve>();
}
