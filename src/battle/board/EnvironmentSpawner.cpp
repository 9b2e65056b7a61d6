#include "battle/board/EnvironmentSpawner.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/level/LevelData.h"
#include "toolkit/VNTExtension.h"

void EnvironmentInfo::Describe(Description& info) {
    info.Fields<&EnvironmentInfo::EnvironmentType, &EnvironmentInfo::Templates>();
}
void EnvironmentData::Describe(Description& data) { data.Fields<&EnvironmentData::EnvironmentInfoList>(); }

TemplateFile* EnvironmentData::GetRandomEnvironmentOfType(EnvironmentType type) const {
    const auto info = std::ranges::find(EnvironmentInfoList, type, &EnvironmentInfo::EnvironmentType);
    return info == EnvironmentInfoList.end() ? nullptr : VNTExtension::GetRandom(info->Templates).Get();
}

void EnvironmentSpawner::Describe(Description& spawner) {
    spawner.Fields<&EnvironmentSpawner::_environmentData, &EnvironmentSpawner::_environmentHolder>();
}

void EnvironmentSpawner::OnStart() {
    const auto* progress = LevelProgressManager::Instance();
    const ChapterData* chapter = progress ? progress->GetCurrentChapterData() : nullptr;
    const TemplateFile* scenery =
        chapter ? _environmentData->GetRandomEnvironmentOfType(chapter->GetEnvironmentType()) : nullptr;
    if (scenery) scenery->Make(*_environmentHolder);
}
