#include "skills/commanders/CommanderFigure.h"
#include "skills/commanders/CommanderUpgrades.h"
#include "skills/commanders/GameplayCommanderManager.h"

void RegisterBattleCommanders() {
    Content::Register<BarricadeFront>();
    Content::Register<CA_BarricadeDurationIncrease>();
    Content::Register<CA_BarricadeScaleIncrease>();
    Content::Register<CA_DamageTowerBoost>();
    Content::Register<CA_LaserBurnChance>();
    Content::Register<CA_LaserDamage>();
    Content::Register<CA_LaserDuration>();
    Content::Register<CA_LaserIceShatter>();
    Content::Register<CA_LaserStunCrit>();
    Content::Register<CA_MeteorBlastRadius>();
    Content::Register<CA_MeteorBurnChance>();
    Content::Register<CA_MeteorCount>();
    Content::Register<CA_MeteorDamage>();
    Content::Register<CA_MeteorFrozenCrit>();
    Content::Register<CommanderAbilityBarricade>();
    Content::Register<CommanderAbilityLaser>();
    Content::Register<CommanderAbilityMeteorShower>();
    Content::Register<CommanderFigure>();
    Content::Register<CommanderOnboarding>();
    Content::Register<GameplayCommanderManager>();
    Content::Register<LaserEntity>();
    Content::Register<MeteorEntity>();
}
