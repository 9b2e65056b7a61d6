#include "services/OstrelSegment.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"

namespace VntSdk {

Dictionary<std::string, std::string> OstrelSegment::GetParameters() {
    const auto& campaign = NakamaManager::GetData<CloudChapterData>();
    Dictionary<std::string, std::string> parameters;
    parameters["chapter_progress"] = Text(campaign.ChapterIndex);
    parameters["stage_progress"] = Text(campaign.ChapterStageIndex + 1);
    std::string listed;
    for (const auto& [key, value] : parameters) listed += Text(listed.empty() ? "[" : ", [", key, ", ", value, "]");
    Log::Info("Parameters: ", listed);
    return parameters;
}

}
