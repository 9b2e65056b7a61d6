#pragma once
#include "scene/SceneObject.h"

// Lets an event or an animation remove its object.
class SelfDestructor : public Component {
public:
    static void Describe(Description& destructor) { destructor.Operations<&SelfDestructor::DestroyWithDelay>(); }
    void DestroyWithDelay(float seconds) { DestroyAfter(Object(), seconds); }
};
