#include "units/towers/Inverter.h"
#include "combat/enemies/EnemyEntity.h"

void UnitEntityInverter::Describe(Description& unit) {
    ShooterUnit::Describe(unit);
    unit.Fields<&UnitEntityInverter::InvertDuration>();
}

void UnitEntityInverter::OnEnemyHit(RPGBullet&, EnemyEntity& enemy) {
    enemy.Invert(InvertDuration,
                 {this, [handlers = OnInvertCompleteEvent](EnemyEntity& turned) { handlers.Raise(turned); }});
}
