#include "units/Register.h"
#include "units/BounceShape.h"
#include "units/BulletStatusEffect.h"
#include "units/MergableItem.h"
#include "units/NeighborConnectionSystem.h"
#include "units/PlacableItem.h"
#include "units/PlacableItemRPGCombatant.h"
#include "units/SupportUnits.h"
#include "units/UnitCommon.h"
#include "units/UnitDPS.h"
#include "units/UnitStatBoost.h"
#include "units/UnitTail.h"

// Each in its folder's Register.cpp.
void RegisterUnitData();
void RegisterTowers();

void RegisterUnits() {
    RegisterUnitData();
    RegisterTowers();

    Content::Register<BounceShape>();
    Content::Register<BulletStatusEffect>();
    Content::Register<BurnVFX>();
    Content::Register<MergableItem>();
    Content::Register<NeighborConnectionSystem>();
    Content::Register<PlacableItem>();
    Content::Register<PlacableItemRPGCombatant>();
    Content::Register<UnitCommon>();
    Content::Register<UnitDPS>();
    Content::Register<UnitStatBoost>();
    Content::Register<UnitTail>();

    Content::Register<BallBoostUnitEntity>();
    Content::Register<MarchentUnitEntity>();
    Content::Register<MedicUnitEntity>();
}
