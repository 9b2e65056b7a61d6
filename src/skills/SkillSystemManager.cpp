#include "skills/SkillSystemManager.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "skills/SkillChoiceManager.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/WeightedDraw.h"
#include "units/data/UnitData.h"

namespace {

const SkillDataConfig* ConfigOf(const AilableSkill& option) {
    return ConfigManager::FindRow<SkillDataConfigTable>(option.SkillDataId);
}

bool IsSkillAvailableForLevel(const SkillDataConfig& row, const std::vector<Ref<UnitData>>& deck, bool isBossLevel) {
    const auto unit = std::ranges::find_if(deck, [&](const UnitData* data) { return data->ConfigId == row.HeroId; });
    switch (static_cast<SkillAddType>(row.SkillAddType)) {
    case SkillAddType::Default: return true;
    case SkillAddType::Boss: return isBossLevel;
    case SkillAddType::UnitBasic: return unit != deck.end();
    case SkillAddType::UnitSpecific:
        return unit != deck.end() && std::ranges::count(UnlockedSkillIds(**unit), row.SkillId) > 0;
    }
    return false;
}

int ParseUpperLimit(std::string_view text) {
    int limit = 0;
    return ParseNumber(text, limit) ? limit : -1;
}

int GetEffectiveWeight(const AilableSkill& option, bool isAd) {
    const SkillDataConfig* row = isAd ? ConfigOf(option) : nullptr;
    if (!row || row->Refresh.empty()) return option.Weight;
    const int place = std::clamp(static_cast<int>(option.Quality) - 1, 0, static_cast<int>(row->Refresh.size()) - 1);
    return option.Weight + std::max(row->Refresh[static_cast<size_t>(place)], 0);
}

std::optional<AilableSkill> PickWeightedSkill(const std::vector<AilableSkill>& candidates, bool isAd, bool onlyEpic) {
    const AilableSkill* picked = WeightedDraw(candidates, [&](const AilableSkill& option) {
        return onlyEpic && option.Quality != SkillQualityEnum::Epic ? 0 : GetEffectiveWeight(option, isAd);
    });
    return picked ? std::optional(*picked) : std::nullopt;
}

}

void SkillSystemManager::Init() {
    _availableSkillForThisRun.clear();
    _skillSelectionInfos = {};
}

void SkillSystemManager::InitSkillInfos() {
    Init();
    const auto* table = ConfigManager::GetConfig<SkillDataConfigTable>();
    if (!table) return;
    const std::vector<Ref<UnitData>> deck = DeckUnits();
    for (const SkillDataConfig& row : table->Rows()) {
        if (!IsSkillAvailableForLevel(row, deck, IsBossLevel())) continue;
        for (const SkillQualityEnum quality :
             {SkillQualityEnum::Common, SkillQualityEnum::Rare, SkillQualityEnum::Epic, SkillQualityEnum::Legendary})
            AddSkillByQuality(row, quality);
    }
}

void SkillSystemManager::AddSkillByQuality(const SkillDataConfig& row, SkillQualityEnum quality) {
    const AilableSkill option = AilableSkill::Of(row, quality);
    if (option.AddValue >= 1 && option.Weight >= 1) _availableSkillForThisRun.push_back(option);
}

std::vector<AilableSkill> SkillSystemManager::GetSkillOptions(int skillCount, bool isAd, bool excludeFlyHit) const {
    std::vector<AilableSkill> candidates, options;
    for (const AilableSkill& option : _availableSkillForThisRun)
        if (IsCandidate(option, excludeFlyHit)) candidates.push_back(option);
    VNTExtension::Shuffle(candidates);

    while (std::ssize(options) < skillCount) {
        std::optional<AilableSkill> picked;
        if (isAd && options.empty()) picked = PickWeightedSkill(candidates, isAd, true);
        if (!picked) picked = PickWeightedSkill(candidates, isAd, false);
        if (!picked) break;
        options.push_back(*picked);
        std::erase_if(candidates, [&](const AilableSkill& option) { return option.SkillId == picked->SkillId; });
    }
    return options;
}

bool SkillSystemManager::IsCandidate(const AilableSkill& option, bool excludeFlyHit) const {
    const auto* run = SkillChoiceManager::Instance();
    SkillDataBase* skill = run ? run->GetSkillDataById(option.SkillId) : nullptr;
    if (!skill || !ConfigManager::GetConfig<SkillConfigTable>()->GetRowData(option.SkillId)) return false;
    if (excludeFlyHit && skill->ShowOnSelectFlyHit) return false;
    return skill->IsAvailable() && IsSkillSelectableByLimit(option);
}

bool SkillSystemManager::IsSkillSelectableByLimit(const AilableSkill& option) const {
    const SkillDataConfig* row = ConfigOf(option);
    if (!row) return false;
    if (IsGeneralSkill(option.HeroId))
        return row->Star < 1 || GetSelectionCount(option.HeroId, option.SkillId) < row->Star;
    const int limit = ParseUpperLimit(row->UpperLimit);
    return limit < 1 || GetTotalAddValue(option.HeroId, option.SkillId) <= limit - option.AddValue;
}

int SkillSystemManager::GetSelectionCount(int heroId, int skillId) const {
    return _skillSelectionInfos.Find(heroId, skillId).SelectedCount;
}

int SkillSystemManager::GetTotalAddValue(int heroId, int skillId) const {
    return _skillSelectionInfos.Find(heroId, skillId).TotalAddValue;
}
