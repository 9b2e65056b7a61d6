#pragma once

enum class SkillQualityEnum { None, Common, Rare, Epic, Legendary };
// Who may be offered a skill, as the skill tables number it.
enum class SkillAddType {
    Default,
    Boss,          // in the last stage of a chapter
    UnitBasic,     // with its unit in the deck
    UnitSpecific,  // once that unit's level has unlocked it
};

constexpr int AllHeroes = -1;  // the hero of a general skill
constexpr bool IsGeneralSkill(int heroId) { return heroId <= 0; }

// One card of the weighted system: a row of the skill table in one quality.
struct AilableSkill {
    static void Describe(Description& option);
    static AilableSkill Of(const struct SkillDataConfig& row, SkillQualityEnum quality);

    int SkillId = 0;
    int SkillDataId = 0;  // its row
    int HeroId = AllHeroes;
    int Weight = 0;
    int AddValue = 0;  // what one pick adds; 0 when the row has no such quality
    SkillQualityEnum Quality = SkillQualityEnum::None;
};

// How much of one skill a kind of unit, or the whole run, has collected.
struct SkillSelectionInfo {
    static void Describe(Description& record);
    int Value() const { return IsGeneralSkill(HeroId) ? SelectedCount : TotalAddValue; }

    int HeroId = AllHeroes;
    int SkillId = 0;
    int SkillDataId = -1;                               // the row of the latest pick
    int TotalAddValue = 0;                              // of a unit's skill
    int SelectedCount = 0;                              // of a general one
    SkillQualityEnum Quality = SkillQualityEnum::None;  // of the best card; none in old saves
};

// The picks of a run in the weighted system, in the order in which each skill was first taken.
class SkillRecords {
public:
    void Add(const AilableSkill& option);
    void Add(const SkillSelectionInfo& saved);
    SkillSelectionInfo Find(int heroId, int skillId) const;  // an empty one before the first pick
    const std::vector<SkillSelectionInfo>& All() const { return _records; }

private:
    SkillSelectionInfo& GetOrCreateSelectionInfo(int unitId, int skillId, int skillDataId);
    std::vector<SkillSelectionInfo> _records;
};
