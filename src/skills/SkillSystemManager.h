#pragma once
#include "core/Singletons.h"
#include "skills/SkillRecords.h"

// The weighted skill system: the cards that this run may be offered, and how much of each skill every kind of unit has
// collected. Each battle begins both anew.
class SkillSystemManager : public Singleton<SkillSystemManager> {
public:
    void Init();  // no cards and no picks
    void InitSkillInfos();

    // At most so many, each of another skill. An offer that was paid with an ad holds an epic card, if there is one.
    std::vector<AilableSkill> GetSkillOptions(int skillCount, bool isAd, bool excludeFlyHit) const;
    const std::vector<AilableSkill>& Pool() const { return _availableSkillForThisRun; }

    void RecordSkillSelected(const AilableSkill& option) { _skillSelectionInfos.Add(option); }
    void RecordSkillSelected(const SkillSelectionInfo& saved) { _skillSelectionInfos.Add(saved); }
    const std::vector<SkillSelectionInfo>& SkillSelectionInfos() const { return _skillSelectionInfos.All(); }

    // What a kind of unit has collected, mostly in percent; for AllHeroes, how often a general skill was taken.
    int GetSkillAddValue(int unitId, int skillId) const { return _skillSelectionInfos.Find(unitId, skillId).Value(); }
    int GetSelectionCount(int heroId, int skillId) const;
    int GetTotalAddValue(int heroId, int skillId) const;

private:
    void AddSkillByQuality(const struct SkillDataConfig& row, SkillQualityEnum quality);
    bool IsCandidate(const AilableSkill& option, bool excludeFlyHit) const;
    bool IsSkillSelectableByLimit(const AilableSkill& option) const;

    std::vector<AilableSkill> _availableSkillForThisRun;
    SkillRecords _skillSelectionInfos;
};
