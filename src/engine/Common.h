#pragma once

// What nearly every file uses. The build includes it everywhere.
#include "assets/Template.h"  // files can set fields of all kinds
#include "base/Event.h"
#include "base/Log.h"
#include "scene/Routine.h"
#include "scene/World.h"
#include "tween/Tween.h"
#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>
