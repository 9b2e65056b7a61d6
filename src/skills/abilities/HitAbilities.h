#pragma once
#include "skills/abilities/BaseAbilityEntity.h"
#include "toolkit/Signal.h"

// Abilities that add something when their tower hits. This is the one that others build on.

// Some hits explode.
class Ability_ExplodeOnHit : public Ability<Ability_ExplodeOnHit> {
public:
    static void Describe(::Description& ability) {
        Has<&Self::ExplodeChance, &Self::IncreasePerLevel, &Self::_radius, &Self::SFX>(ability);
    }

protected:
    bool RollExplosion() const { return Roll(ExplodeChance, IncreasePerLevel); }
    void ExplodeAt(Vector place) const;

private:
    void OnHitEnemy(EnemyEntity& enemy, Component*) override;
    std::vector<float> GetDescriptionFormatValues() const override { return {ExplodeChance, IncreasePerLevel}; }

    float ExplodeChance = 0, IncreasePerLevel = 0;  // percent
    float _radius = 1;
    Ref<Signal> SFX;
};
