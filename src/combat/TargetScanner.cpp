#include "combat/TargetScanner.h"
#include "combat/Attacker.h"
#include "combat/HittableTargetManager.h"
#include "combat/RPGCollider.h"

void TargetScanner::Describe(Description& scanner) {
    ProcessedModule::Describe(scanner);
    scanner.Fields<&TargetScanner::Attackers, &TargetScanner::TargetTypeToScan, &TargetScanner::RefreshInterval,
                   &TargetScanner::Collider>();
}

void TargetScanner::StartScanning() {
    TargetScannerJobHandler* handler = TargetScannerJobHandler::Instance();
    if (_isRegistered || !handler) return;
    _isRegistered = true;
    handler->_targetScanners.emplace_back(this);
}

void TargetScanner::StopScanning() {
    _isRegistered = false;
    if (TargetScannerJobHandler* handler = TargetScannerJobHandler::Instance()) Leave(handler->_targetScanners, *this);
    RemoveCurrentTarget();
}

void TargetScanner::AssignTarget(HittableTarget* target) {
    if (target != _target) {
        if (_target) _target->OnDisabled.Remove<&TargetScanner::RemoveTarget>(this);
        if (target) target->OnDisabled.Add<&TargetScanner::RemoveTarget>(this);
    }
    _target = target;
    Refreshed.Raise(_target);
    for (Attacker& attacker : Living(Attackers)) attacker.AssignTarget(_target);
}

void TargetScanner::RemoveTarget(HittableTarget& target) { AssignTarget(_target == &target ? nullptr : _target.Get()); }

void TargetScanner::RemoveCurrentTarget() {
    if (_target) AssignTarget(nullptr);
}

void TargetScanner::Scan() {
    const TargetField& field = HittableTargetManager::Field(TargetTypeToScan);
    const int closest = field.Closest(Outline::Of(*Collider, WorldPosition()));
    AssignTarget(closest < 0 ? nullptr : field.Get(static_cast<size_t>(closest)));
}

void TargetScannerJobHandler::OnFixedStep() {
    std::erase(_targetScanners, nullptr);
    for (size_t i = _targetScanners.size(); i-- > 0;) {
        TargetScanner* scanner = _targetScanners[i];
        if (!scanner || scanner->IsPaused()) continue;
        scanner->RefreshTimer -= Time::Step();
        if (scanner->RefreshTimer > 0) continue;
        scanner->RefreshTimer = scanner->RefreshInterval;
        scanner->Scan();
    }
}
