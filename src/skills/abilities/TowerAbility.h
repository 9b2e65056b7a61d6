#pragma once
#include "skills/abilities/BaseAbilityEntity.h"
#include "units/UnitCommon.h"

// An ability that works through one kind of tower: always its own unit's. On any other it does nothing.
template <class Kind, class Tower, class Base = BaseAbilityEntity>
class TowerAbility : public Ability<Kind, Base> {
protected:
    virtual void SetUp(Tower&) {}
    Ref<Tower> tower;

private:
    void OnAttach() final {
        tower = this->UnitCommon->template Get<Tower>();
        if (tower) SetUp(*tower);
    }
};
