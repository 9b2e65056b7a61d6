#pragma once
#include "scene/SceneObject.h"

// The fire on a burning enemy. It belongs to towers that aren't built yet; until then it only stands there.
class FireEntity : public Component {};
