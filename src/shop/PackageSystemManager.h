#pragma once
#include "core/Singletons.h"

// Packages that are offered when something happens. None are yet.
class PackageSystemManager : public Singleton<PackageSystemManager> {
public:
    void Init() {}
};
