#pragma once
#include "roster/UnitUpgrade.h"

// What the armory's cards and the unit panel show alike.
namespace UnitShows {
std::string LockNote(const UnitData& unit);  // how a locked one is won
std::string LevelShort(int level);           // "Lv 7"
int PlayerExpFlyCount(int playerExp);        // icons
// Experience flies from that place, and the deck tells of its new power.
void Celebrate(const UnitData& unit, const UnitUpgrade::Bought& bought, SceneObject& from);
void Punch(SceneObject& element, float amount, float seconds);
}
