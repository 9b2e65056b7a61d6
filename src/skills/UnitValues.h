#pragma once

class UnitCommon;

// What skills of one kind of unit add to, by the numbers of the skill table.
namespace SkillNumbers {
constexpr int None = 0, SplitChance = 8, CriticalChance = 9, CriticalDamage = 10, DoubledChargeChance = 12,
              EchoChance = 13, SavedCharge = 16, DamageBonus = 18, RicochetChance = 31, LongerEffects = 32,
              WiderRange = 33;
}

// What the run's values mean for one tower: its kind's skills and its own boosts come on top.
namespace UnitValues {

// In percent; the damage multiplier is a factor. Without a unit it is the run's value.
float GetDamageMultiplier(const UnitCommon* unit);
float GetCriticalChance(const UnitCommon* unit);
float GetCriticalDamage(const UnitCommon* unit);
float GetRicochetChance(const UnitCommon* unit);
float GetDoubleShootChance(const UnitCommon* unit);
float GetBulletSplitChance(const UnitCommon* unit);
bool RollRicochet(const UnitCommon* unit);
bool RollDoubleShot(const UnitCommon* unit);

// What a unit kind gains, as a share: 0.5 is half as much again.
float RangeBonus(int heroId);            // of areas and projectiles
float DurationBonus(int heroId);         // of burning, poison and the like
float FillReduction(int heroId);         // balls that it needs less
float DoubledChargeChance(int heroId);   // that a ball counts twice, as a share
bool CheckDoubleDeparturet(int heroId);  // whether this one does

}
