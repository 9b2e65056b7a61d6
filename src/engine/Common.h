#pragma once

// What nearly every file uses. The build includes it everywhere.
#include "assets/Template.h"    // files can set fields of all kinds
#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>
