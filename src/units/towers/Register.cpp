#include "units/towers/Bomb.h"
#include "units/towers/Boomerang.h"
#include "units/towers/IceCube.h"
#include "units/towers/Shooters.h"
#include "units/towers/WoodLogger.h"

void RegisterTowers() {
    Content::Register<UnitEntityBomb>();
    Content::Register<UnitEntityBoomerang>();
    Content::Register<UnitEntityBurstShoot>();
    Content::Register<UnitEntityMultiShoot>();
    Content::Register<UnitEntityTurret>();
    Content::Register<UnitEntityWoodLogger>();
    Content::Register<Bomb>();
    Content::Register<IceCube>();
    Content::Register<MegaBullet>();
    Content::Register<PathBullet>();
    Content::Register<WoodLogBullet>();
}
