#pragma once
#include "combat/HitData.h"
#include "combat/ProcessedModule.h"
#include "toolkit/Singletons.h"

class Attacker;
class HittableTarget;
class RPGCollider;

// Keeps an eye on what comes near, and gives its attackers the closest one for a target.
class TargetScanner : public ProcessedModule {
public:
    static void Describe(Description& scanner);
    void StartScanning();
    void StopScanning();
    HittableTarget* GetTarget() const { return _target; }
    void AssignTarget(HittableTarget* target);
    void RemoveTarget(HittableTarget& target);
    void RemoveCurrentTarget();

    Event<HittableTarget*> Refreshed;  // none: nobody is near any more
    std::vector<Ref<Attacker>> Attackers;
    Team TargetTypeToScan = Team::Player;
    float RefreshInterval = 0.1f;  // seconds
    float RefreshTimer = 0;
    Ref<RPGCollider> Collider;

private:
    friend class TargetScannerJobHandler;
    void OnEnable() override { StartScanning(); }
    void OnDisable() override { StopScanning(); }
    void Scan();
    Ref<HittableTarget> _target;
    bool _isRegistered = false;
};

class TargetScannerJobHandler : public SingletonNonpersistent<TargetScannerJobHandler> {
private:
    friend class TargetScanner;
    void OnFixedStep() override;
    std::vector<Ref<TargetScanner>> _targetScanners;
};
