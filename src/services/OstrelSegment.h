#pragma once
#include "base/Dictionary.h"

namespace VntSdk {

// What the publisher sorts players into groups by: how far they have come.
struct OstrelSegment {
    static Dictionary<std::string, std::string> GetParameters();
};

}
