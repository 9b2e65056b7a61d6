#include "shop/ActivityManager.h"
#include "config/ConfigManager.h"
#include "config/tables/ShopTables.h"
#include "core/TimeFetcher.h"

void ActivityManager::Init() {
    _allActivityConfig.Clear();
    if (const auto* table = ConfigManager::GetConfig<ActivityConfigTable>())
        for (const ActivityConfig& row : table->Rows()) _allActivityConfig[row.ActivityType].push_back(&row);
}

const ActivityConfig* ActivityManager::GetActivityConfig(ActivityEnum type) const {
    const auto* windows = _allActivityConfig.Find(type);
    if (!windows || !TimeFetcher::Trusted()) return nullptr;
    const long long now = TimeFetcher::UnixTimeSeconds();
    for (const ActivityConfig* window : *windows)
        if (window->StartTime <= now && now < window->EndTime) return window;
    return nullptr;
}

const ActivityConfig* ActivityManager::FindByEnd(ActivityEnum type, long long endTime) const {
    if (const auto* windows = _allActivityConfig.Find(type))
        for (const ActivityConfig* window : *windows)
            if (window->EndTime == endTime) return window;
    return nullptr;
}
