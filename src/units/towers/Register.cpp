#include "units/towers/AircraftFactory.h"
#include "units/towers/BlackHole.h"
#include "units/towers/Bomb.h"
#include "units/towers/Boomerang.h"
#include "units/towers/Detonator.h"
#include "units/towers/Durian.h"
#include "units/towers/Electric.h"
#include "units/towers/EnergyStorageTurret.h"
#include "units/towers/ExplodingRock.h"
#include "units/towers/FireEntity.h"
#include "units/towers/Freeze.h"
#include "units/towers/Glue.h"
#include "units/towers/HomingMissile.h"
#include "units/towers/IceCube.h"
#include "units/towers/IceShatterEntity.h"
#include "units/towers/Inverter.h"
#include "units/towers/Landmine.h"
#include "units/towers/Minefield.h"
#include "units/towers/Molotov.h"
#include "units/towers/Poison.h"
#include "units/towers/Rebounder.h"
#include "units/towers/Shooters.h"
#include "units/towers/StraightBullets.h"
#include "units/towers/WoodLogger.h"

void RegisterTowers() {
    Content::Register<UnitEntityAircraftFactory>();
    Content::Register<UnitEntityBlackHole>();
    Content::Register<UnitEntityBomb>();
    Content::Register<UnitEntityBoomerang>();
    Content::Register<UnitEntityBurstShoot>();
    Content::Register<UnitEntityDetonator>();
    Content::Register<UnitEntityDurian>();
    Content::Register<UnitEntityElectric>();
    Content::Register<UnitEntityEneryStirageTurret>();
    Content::Register<UnitEntityExplodingRock>();
    Content::Register<UnitEntityFreeze>();
    Content::Register<UnitEntityGlue>();
    Content::Register<UnitEntityHomingMissile>();
    Content::Register<UnitEntityInverter>();
    Content::Register<UnitEntityKatana>();
    Content::Register<UnitEntityKunai>();
    Content::Register<UnitEntityLandmine>();
    Content::Register<UnitEntityMolotov>();
    Content::Register<UnitEntityMultiShoot>();
    Content::Register<UnitEntityPoison>();
    Content::Register<UnitEntityRebounder>();
    Content::Register<UnitEntityRottenTomato>();
    Content::Register<UnitEntityTurret>();
    Content::Register<UnitEntityWoodLogger>();

    Content::Register<Aircraft>();
    Content::Register<AircraftBullet>();
    Content::Register<AircraftFactorySpine>();
    Content::Register<BlackHolePortal>();
    Content::Register<Bomb>();
    Content::Register<Durian>();
    Content::Register<ElectricBullet>();
    Content::Register<ElectricLine>();
    Content::Register<EnergyStorageTurretFillData>();
    Content::Register<EnergyStorageTurretSpine>();
    Content::Register<ExplodingRock>();
    Content::Register<ExplodingRockPieces>();
    Content::Register<FireAreaEntity>();
    Content::Register<FireEntity>();
    Content::Register<GlueBullet>();
    Content::Register<GlueEntity>();
    Content::Register<HomingMissile>();
    Content::Register<IceCube>();
    Content::Register<IceShatterEntity>();
    Content::Register<Katana>();
    Content::Register<Kunai>();
    Content::Register<Landmine>();
    Content::Register<Minefield>();
    Content::Register<MegaBullet>();
    Content::Register<MolotovBullet>();
    Content::Register<PathBullet>();
    Content::Register<PoisonBullet>();
    Content::Register<PoisonEntity>();
    Content::Register<Rebounder>();
    Content::Register<Rocket>();
    Content::Register<TomatoBomb>();
    Content::Register<WoodLogBullet>();
}
