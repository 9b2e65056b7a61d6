/*
 * Defines the upgrades of the barricade, the laser and the meteors, each holding a single number
 * read from its data. Three templates cover the usual cases: replacing a stat, raising a stat by
 * percent, and setting a chance on the ability itself. Most upgrades therefore only pick a
 * template and name their number. The stat templates write to the list they are given and ignore
 * the ability, while the others change or listen to the ability and leave the list alone.
 */
#pragma once
#include "skills/commanders/CommanderAbilities.h"

// The steps by which the commanders' abilities grow. Each is one number, which its file calls by a name of its own.
class CommanderUpgrade : public CommanderAbilityInfoBase {
protected:
    using Stat = CommanderAbilityInfoType;
    // Registers the base's fields first and then _value under the given name, so each upgrade's
    // Describe has to supply only the name its data uses.
    static void DescribeAs(Description& info, std::string_view valueName);
    std::vector<float> GetDescriptionFormatValues() const override { return {_value}; }

    float _value = 0;
};

// Replaces one of the stats.
template <CommanderAbilityInfoType Type>
class StatReplacement : public CommanderUpgrade {
    // The old value is dropped, so a raise applied before this is lost, while one applied after it
    // builds on the new value.
    void Apply(CommanderStatList& stats, CommanderAbilityEntity&) override { SetStat(stats, Type, _value); }
};

// Raises one of the stats by so many percent.
template <CommanderAbilityInfoType Type>
class StatIncrease : public CommanderUpgrade {
    // With _value 25 a stat of 40 becomes 50. Raises compound: 10 and then 20 percent turn 100
    // into 132, not 130. A stat missing from the list counts as 0 and stays 0.
    void Apply(CommanderStatList& stats, CommanderAbilityEntity&) override {
        SetStat(stats, Type, StatOr(stats, Type, 0) * (1 + _value / 100));
    }
};

// Gives one kind of ability a chance, in percent.
template <class Ability, float Ability::* Chance>
class ChanceUpgrade : public CommanderUpgrade {
    // The cast makes this do nothing on another kind of ability. The chance is set, not added, so
    // of two such upgrades the one applied last counts.
    void Apply(CommanderStatList&, CommanderAbilityEntity& ability) override {
        if (auto* own = dynamic_cast<Ability*>(&ability); own && own->IsInBattle()) own->*Chance = _value;
    }
};

struct CA_BarricadeDurationIncrease : StatReplacement<CommanderAbilityInfoType::Duration> {
    static void Describe(Description& info) { DescribeAs(info, "Duration"); }
};
struct CA_BarricadeScaleIncrease : StatIncrease<CommanderAbilityInfoType::Size> {
    static void Describe(Description& info) { DescribeAs(info, "ScalePercentage"); }
};

struct CA_LaserDamage : StatIncrease<CommanderAbilityInfoType::Damage> {
    static void Describe(Description& info) { DescribeAs(info, "DamageIncrease"); }
};
struct CA_LaserDuration : StatReplacement<CommanderAbilityInfoType::Duration> {
    static void Describe(Description& info) { DescribeAs(info, "NewDuration"); }
};
struct CA_LaserBurnChance : ChanceUpgrade<CommanderAbilityLaser, &CommanderAbilityLaser::BurnChance> {
    static void Describe(Description& info) { DescribeAs(info, "BurnChance"); }
};
struct CA_LaserIceShatter : ChanceUpgrade<CommanderAbilityLaser, &CommanderAbilityLaser::IceShatterChance> {
    static void Describe(Description& info) { DescribeAs(info, "IceShatterChance"); }
};
struct CA_LaserStunCrit : ChanceUpgrade<CommanderAbilityLaser, &CommanderAbilityLaser::StunnedCritChance> {
    static void Describe(Description& info) { DescribeAs(info, "StunnedCritChance"); }
};

struct CA_MeteorCount : StatReplacement<CommanderAbilityInfoType::Count> {
    static void Describe(Description& info) { DescribeAs(info, "Count"); }
};
struct CA_MeteorDamage : StatIncrease<CommanderAbilityInfoType::Damage> {
    static void Describe(Description& info) { DescribeAs(info, "DamageIncrease"); }
};
struct CA_MeteorBurnChance : ChanceUpgrade<CommanderAbilityMeteorShower, &CommanderAbilityMeteorShower::BurnChance> {
    static void Describe(Description& info) { DescribeAs(info, "BurnChance"); }
};
struct CA_MeteorFrozenCrit
    : ChanceUpgrade<CommanderAbilityMeteorShower, &CommanderAbilityMeteorShower::FrozenEnemyCritChance> {
    static void Describe(Description& info) { DescribeAs(info, "FrozenCritChance"); }
};
class CA_MeteorBlastRadius : public CommanderUpgrade {
public:
    static void Describe(Description& info) { DescribeAs(info, "RadiusIncPercent"); }

private:
    void Apply(CommanderStatList&, CommanderAbilityEntity& ability) override;
};

// While the ability runs, all towers that deal damage deal so many percent more.
class CA_DamageTowerBoost : public CommanderUpgrade {
public:
    static void Describe(Description& info);

private:
    void Apply(CommanderStatList&, CommanderAbilityEntity& ability) override;
    void OnUse();
    void OnFinish();

    // Marks the boost on a unit; adding and deducting must use the same key and the same _value to
    // cancel out.
    Ref<class UniqueKey> ExtraDamageKey;
    std::vector<Ref<class UnitCommon>> _damageTowers;  // that have the boost
};
