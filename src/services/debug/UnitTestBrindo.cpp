#include "services/debug/UnitTestBrindo.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "units/UnitBase.h"

void UnitTestBrindo::Describe(Description& harness) {
    harness.Fields<&UnitTestBrindo::enemies, &UnitTestBrindo::units>();
    harness.Operations<&UnitTestBrindo::ShootAll, &UnitTestBrindo::Populate>();
}

void UnitTestBrindo::OnWake() {
    if (EnemyManager* manager = EnemyManager::Instance())
        for (EnemyEntity& enemy : Living(enemies)) manager->RegisterEnemy(&enemy);
    for (UnitBase& unit : Living(units)) unit.InitializePriceAndDamage(false);
}

void UnitTestBrindo::ShootAll() {
    for (UnitBase& unit : Living(units)) unit.OnFillComplete();
}

void UnitTestBrindo::Populate() { units = Object().GetAllInChildren<UnitBase>(); }
