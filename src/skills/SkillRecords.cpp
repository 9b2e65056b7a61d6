#include "skills/SkillRecords.h"
#include "base/Numbers.h"
#include "config/tables/UnitTables.h"

static int HeroKey(int heroId) { return IsGeneralSkill(heroId) ? AllHeroes : heroId; }

AilableSkill AilableSkill::Of(const SkillDataConfig& row, SkillQualityEnum quality) {
    AilableSkill option{
        .SkillId = row.SkillId, .SkillDataId = row.Id, .HeroId = HeroKey(row.HeroId), .Quality = quality};
    if (quality < SkillQualityEnum::Common || quality > SkillQualityEnum::Legendary) return option;
    const std::vector<int>* columns[]{&row.ValueWeight1, &row.ValueWeight2, &row.ValueWeight3, &row.ValueWeight4};
    const std::vector<int>& valueAndWeight = *columns[static_cast<int>(quality) - 1];
    if (!valueAndWeight.empty()) option.AddValue = valueAndWeight[0];
    if (valueAndWeight.size() >= 2) option.Weight = row.BaseWeight + valueAndWeight[1];
    return option;
}

void AilableSkill::Describe(Description& option) {
    using Option = AilableSkill;
    option.Fields<&Option::SkillId, &Option::SkillDataId, &Option::HeroId, &Option::Weight, &Option::AddValue,
                  &Option::Quality>();
}

void SkillSelectionInfo::Describe(Description& record) {
    using Info = SkillSelectionInfo;
    record.Fields<&Info::HeroId, &Info::SkillId, &Info::SkillDataId, &Info::TotalAddValue, &Info::SelectedCount,
                  &Info::Quality>();
}

void SkillRecords::Add(const AilableSkill& option) {
    const bool isGeneral = IsGeneralSkill(option.HeroId);
    Add(SkillSelectionInfo{.HeroId = option.HeroId,
                           .SkillId = option.SkillId,
                           .SkillDataId = option.SkillDataId,
                           .TotalAddValue = isGeneral ? 0 : option.AddValue,
                           .SelectedCount = isGeneral ? 1 : 0,
                           .Quality = option.Quality});
}

void SkillRecords::Add(const SkillSelectionInfo& saved) {
    const auto grow = [](int& sum, int more) { sum = ToInt(static_cast<double>(sum) + std::max(more, 0)); };
    SkillSelectionInfo& record = GetOrCreateSelectionInfo(HeroKey(saved.HeroId), saved.SkillId, saved.SkillDataId);
    grow(record.TotalAddValue, saved.TotalAddValue);
    grow(record.SelectedCount, saved.SelectedCount);
    record.Quality = std::max(record.Quality, saved.Quality);
}

SkillSelectionInfo SkillRecords::Find(int heroId, int skillId) const {
    for (const SkillSelectionInfo& record : _records)
        if (record.HeroId == HeroKey(heroId) && record.SkillId == skillId) return record;
    return {.HeroId = HeroKey(heroId), .SkillId = skillId};
}

SkillSelectionInfo& SkillRecords::GetOrCreateSelectionInfo(int unitId, int skillId, int skillDataId) {
    for (SkillSelectionInfo& record : _records) {
        if (record.HeroId != unitId || record.SkillId != skillId) continue;
        if (skillDataId > 0) record.SkillDataId = skillDataId;
        return record;
    }
    _records.push_back({.HeroId = unitId, .SkillId = skillId, .SkillDataId = skillDataId});
    return _records.back();
}
