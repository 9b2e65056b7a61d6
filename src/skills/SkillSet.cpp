#include "skills/SkillSet.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/level/LevelData.h"
#include "config/tables/CampaignTables.h"
#include "roster/UnitDataManager.h"
#include "units/data/UnitData.h"

void SkillChoiceSystem::SkillConfig::Describe(Description& set) {
    set.name = "SkillSet";  // in files, where the short name is the table's
    set.Fields<&SkillConfig::SkillDataList, &SkillConfig::SkillExpConfig, &SkillConfig::SkillTimeList>();
}

SkillDataBase* FindSkill(const SkillList& skills, int skillId) {
    for (SkillDataBase& skill : Living(skills))
        if (skill.SkillId == skillId) return &skill;
    return nullptr;
}

bool IsBossLevel() {
    const auto* progress = LevelProgressManager::Instance();
    const ChapterData* chapter = progress ? progress->GetCurrentChapterData() : nullptr;
    const LevelData* level = progress ? progress->GetCurrentLevelData() : nullptr;
    return chapter && level && std::ssize(chapter->LevelDataList) == level->LevelIndex + 1;
}

int CurrentChapterIndex() {
    const auto* progress = LevelProgressManager::Instance();
    return progress ? progress->CurrentChapterIndex : 0;
}

bool HasChapterConfig() { return ConfigManager::FindRow<ChapterConfigTable>(CurrentChapterIndex()); }

std::vector<int> UnlockedSkillIds(const UnitData& unit) {
    const int level = UnitDataManager::Instance()->GetUnitLevelNo(unit);
    std::vector<int> ids;
    for (const UnitSkillInfo& skill : unit.SkillList)
        if (skill.UnlockLevel <= level) ids.push_back(skill.SkillConfigId);
    return ids;
}

std::vector<Ref<UnitData>> DeckUnits() {
    if (auto* roster = UnitDataManager::Instance()) return roster->GetEquipedUnitDataList();
    return {};
}
