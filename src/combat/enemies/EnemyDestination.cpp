#include "combat/enemies/EnemyDestination.h"
#include "combat/AreaScanner.h"
#include "combat/HittableTarget.h"

void EnemyDestination::Describe(Description& destination) {
    destination.Fields<&EnemyDestination::scanner, &EnemyDestination::scanInterval>();
}

void EnemyDestination::OnWake() {
    _scanTimer.Finished.Add<&EnemyDestination::Scan>(this);
    scanner->FoundOverlappingTarget.Add<&EnemyDestination::OnFoundTarget>(this);
}

void EnemyDestination::Scan() {
    scanner->Scan();
    _scanTimer.Start(scanInterval);
}

void EnemyDestination::OnFoundTarget(HittableTarget& target) { target.ReachedEnd.Raise(); }
