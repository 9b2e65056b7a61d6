#include "assets/Content.h"
#include "skills/abilities/MarkerAbilities.h"
#include "skills/abilities/UnitAbilityHandler.h"

// Each at the end of its family's file: nobody else needs to know those types.
void RegisterBoardAbilities();
void RegisterEventAbilities();
void RegisterHitAbilities();
void RegisterSettingAbilities();
void RegisterShotAbilities();

void RegisterAbilities() {
    RegisterBoardAbilities();
    RegisterEventAbilities();
    RegisterHitAbilities();
    RegisterSettingAbilities();
    RegisterShotAbilities();

    Content::Register<UnitAbilityHandler>();
    Content::Register<Ability_AircraftAttackSpeedAdd>();
    Content::Register<Ability_AircraftBulletCountAdd>();
    Content::Register<Ability_AircraftBulletCountPercentAdd>();
    Content::Register<Ability_AircraftDoubleSpawn>();
    Content::Register<Ability_AircraftSuperShipDamageAdd>();
    Content::Register<Ability_EnergyStorageCriticalChanceAdd>();
    Content::Register<Ability_EnergyStorageFillCountAdd>();
    Content::Register<Ability_EnergyStorageFillTimeAdd>();
    Content::Register<Ability_EnergyStorageFireEntity>();
    Content::Register<Ability_EnergyStorageScaleAdd>();
}
