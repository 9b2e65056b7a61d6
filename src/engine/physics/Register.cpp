#include "assets/Content.h"
#include "physics/Collider.h"

void RegisterPhysics() {
    Content::Register<Collider>();
    Content::Register<Body>();
}
