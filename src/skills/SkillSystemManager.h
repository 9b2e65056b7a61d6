#pragma once
#include "core/Singletons.h"

// The skills that the player has chosen in this run, by unit kind. There are none yet.
class SkillSystemManager : public Singleton<SkillSystemManager> {
public:
    void Init() {}
    // What skills such as damage (18) or range (33) add for the units of one kind, most of them in percent.
    int GetSkillAddValue([[maybe_unused]] int heroId, [[maybe_unused]] int skillId) const { return 0; }
};
