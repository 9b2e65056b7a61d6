#pragma once
#include "combat/HitData.h"
#include "toolkit/Singletons.h"

class HittableTarget;
class RPGCollider;

// Tells once, in the next fixed step after it was asked, who is inside it.
class AreaScanner : public Component {
public:
    static void Describe(Description& scanner);
    void Scan();

    Event<HittableTarget&> FoundOverlappingTarget;
    Team ScanTeam = Team::Player;
    Ref<RPGCollider> Collider;
};

class AreaScannerJobHandler : public SingletonNonpersistent<AreaScannerJobHandler> {
private:
    friend class AreaScanner;
    struct Found {
        Ref<AreaScanner> scanner;
        const class TargetField* field;
        size_t target;
    };
    void OnFixedStep() override;
    std::vector<Ref<AreaScanner>> _waiting, _scanning;  // for the next step, and in this one
    std::vector<Found> _found;
};
