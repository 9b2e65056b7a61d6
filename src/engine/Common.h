#pragma once

// What nearly every file uses. The build includes it everywhere.
#include "scene/SceneObject.h"
#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>
