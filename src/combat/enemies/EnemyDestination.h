#pragma once
#include "toolkit/KTimer.h"

// The area at the wall. Whoever is found in it has reached the end of its way.
class EnemyDestination : public Component {
public:
    static void Describe(Description& destination);

private:
    void OnWake() override;
    void OnEnable() override { _scanTimer.Start(scanInterval); }
    void OnDisable() override { _scanTimer.Stop(false); }
    void Scan();
    void OnFoundTarget(class HittableTarget& target);

    Ref<class AreaScanner> scanner;
    float scanInterval = 0.25f;  // seconds
    KTimer _scanTimer{*this};
};
