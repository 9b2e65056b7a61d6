#pragma once
#include "skills/SkillSet.h"

// The plain skill system: the skills that this run may be offered, all equally often. Each run leaves some out, so
// that no two are alike.
class PlainSkillPool {
public:
    static constexpr size_t LeftOutCount = 7;  // of the stackable ones

    void Build(const SkillList& allSkills);
    // The wave's own skills first, then urgent ones, the rest of the pool, and what fills a gap. It may come up short.
    SkillList GetSkillOptions(int count);
    SkillList GetBonusSkillOptions(int count) const;                                   // of a super chest
    void RememberShown(const SkillList& options) { _previousSkillOptions = options; }  // the next offer avoids them

    SkillList AvailableSkillForThisRun;
    SkillList PredefinedSkillsForThisWave;

private:
    bool WasShown(const SkillDataBase& skill) const;
    void TakePredefined(SkillList& options, size_t count);
    void DrawFromPool(SkillList& options, size_t count) const;
    void DrawFallbacks(SkillList& options, size_t count) const;
    void DrawLastResort(SkillList& options, size_t count) const;

    SkillList _allSkills;
    SkillList _previousSkillOptions;
};
