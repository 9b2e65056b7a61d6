#pragma once
#include "skills/cards/SkillDataBase.h"

using SkillList = std::vector<Ref<SkillDataBase>>;
SkillDataBase* FindSkill(const SkillList& skills, int skillId);

namespace SkillChoiceSystem {

// All skills there are, and how long the way from one offer to the next is. The row of the same short name says who
// may be offered a skill.
class SkillConfig : public Asset {
public:
    static void Describe(Description& set);
    SkillDataBase* GetSkillDataById(int skillId) const { return FindSkill(SkillDataList, skillId); }

    SkillList SkillDataList;
    // Of each stretch of the bar; the last one repeats. Without any there are no offers.
    std::vector<int> SkillExpConfig;  // experience
    std::vector<int> SkillTimeList;   // seconds of fighting, in chapters without a row
};

}

bool IsBossLevel();       // this stage is the last one of its chapter
bool HasChapterConfig();  // this chapter has a row
int CurrentChapterIndex();
// The skills that this kind of unit has unlocked by its level, by their ids.
std::vector<int> UnlockedSkillIds(const class UnitData& unit);
std::vector<Ref<UnitData>> DeckUnits();
