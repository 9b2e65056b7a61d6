#pragma once
#include "core/Singletons.h"

// What skills of one kind of unit add to, by the numbers of the skill table.
namespace SkillNumbers {
constexpr int SplitChance = 8, CriticalChance = 9, CriticalDamage = 10, DoubledChargeChance = 12, EchoChance = 13,
              SavedCharge = 16, DamageBonus = 18, RicochetChance = 31, LongerEffects = 32, WiderRange = 33;
}

// The skills that the player has chosen in this run, by unit kind. There are none yet.
class SkillSystemManager : public Singleton<SkillSystemManager> {
public:
    void Init() {}
    // Most of them in percent.
    int GetSkillAddValue([[maybe_unused]] int heroId, [[maybe_unused]] int skillId) const { return 0; }
};
