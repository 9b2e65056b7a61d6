#pragma once
#include "scene/SceneObject.h"

// Ice that bursts off a frozen enemy. It belongs to towers that aren't built yet; until then it only stands there.
class IceShatterEntity : public Component {};
