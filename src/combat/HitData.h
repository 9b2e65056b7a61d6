#pragma once
#include "base/Ref.h"

class Description;

enum class Team { Player, Enemy };  // whose side a target is on, or at which something is aimed
enum class DamageType { Default, Critical };

// What became of a hit. Whoever refuses one is dead, or can't be hurt now.
enum class HitOutcome { Refused, Absorbed, Dodged, Hurt, Killed };

// One hit, before the target's own strengths and weaknesses: HitData{.damage = 25}.
struct HitData {
    static void Describe(Description& hit);

    DamageType damageType = DamageType::Default;
    float damage = 0;
    float knockBack = 0;                // of the enemy's own push-back; 0 is none
    Ref<class UnitCommon> damagerUnit;  // the tower it came from; none for fires, mines of enemies and the like
    bool IgnoreAbsorb = false;          // no enemy can swallow it
};
