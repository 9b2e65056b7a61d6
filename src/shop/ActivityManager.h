#pragma once
#include "base/Dictionary.h"
#include "core/Singletons.h"

enum class ActivityEnum;
struct ActivityConfig;

// Knows which seasonal activities are on.
class ActivityManager : public Singleton<ActivityManager> {
public:
    void Init();
    // The first window of the table that is open now. None is while the clock isn't trusted.
    const ActivityConfig* GetActivityConfig(ActivityEnum type) const;
    const ActivityConfig* FindByEnd(ActivityEnum type, long long endTime) const;

private:
    Dictionary<ActivityEnum, std::vector<const ActivityConfig*>> _allActivityConfig;
};
