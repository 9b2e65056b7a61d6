#include "units/Units.h"
#include "units/BounceShape.h"
#include "units/MergableItem.h"
#include "units/NeighborConnectionSystem.h"
#include "units/PlacableDataContainer.h"
#include "units/PlacableItem.h"
#include "units/PlacableItemRPGCombatant.h"
#include "units/SupportUnits.h"
#include "units/TierData.h"
#include "units/UnitCommon.h"
#include "units/UnitDPS.h"
#include "units/UnitData.h"
#include "units/UnitStatBoost.h"
#include "units/UnitTail.h"
#include "units/towers/Bomb.h"
#include "units/towers/Boomerang.h"
#include "units/towers/IceCube.h"
#include "units/towers/Shooters.h"
#include "units/towers/WoodLogger.h"

void RegisterUnits() {
    Content::Register<BounceShape, MergableItem, NeighborConnectionSystem, PlacableDataContainer, PlacableItem, PlacableItemRPGCombatant, TierData, UnitCommon,
        UnitDPS, UnitData, UnitStatBoost, UnitTail>();
    Content::Register<BallBoostUnitEntity, MarchentUnitEntity, MedicUnitEntity>();
    Content::Register<UnitEntityBomb, UnitEntityBoomerang, UnitEntityBurstShoot, UnitEntityMultiShoot, UnitEntityTurret, UnitEntityWoodLogger>();
    Content::Register<Bomb, IceCube, MegaBullet, PathBullet, WoodLogBullet>();
}
