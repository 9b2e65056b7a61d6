#pragma once
#include "combat/feedback/DamageKind.h"
#include "combat/feedback/DamagePointIndicator.h"
#include "toolkit/Singletons.h"

enum class PerformanceTier;

// The damage numbers of a fight, and the short words that towers put over an enemy. They are to be read at a glance:
// quick hits on one enemy become one growing number, and none lies on another. How many show at once also depends on
// what the device can bear.
class DPIManager : public SingletonNonpersistent<DPIManager> {
public:
    static void Describe(Description& manager);

    void ShowDPI(float damage, Vector hitPoint, DamageKind kind, DamageSums& sums);
    void ShowText(std::string text, Vector hitPoint, Colour colour, float extraSize, float timescale);  // always
    void ReturnToPool(DamagePointIndicator& indicator);
    void ApplyTierLimits(PerformanceTier tier);
    void OnShopShow();
    void OnShopHide();

    std::vector<Ref<DamagePointIndicator>> ActiveIndicators;  // in the order in which they came
    bool ShowNumerber = true;
    float minShowInterval = 0.02f;  // real seconds between two numbers
    int maxPerFrame = 12, maxActive = 160;
    float minDamageToShow = 1;

private:
    void OnStart() override;
    void OnFixedStep() override;
    bool MayShow(float damage);
    float LargestShown() const;
    float WayToRoom(const DamagePointIndicator& newcomer, Vector direction) const;
    bool MakeRoom(DamagePointIndicator& newcomer);
    void Show(DamagePointIndicator& indicator);

    Ref<class Canvas> canvas;
    Ref<class EzPool> _numberPool, _textPool;
    Ref<SceneObject> _numberPoolHolder, _textPoolHolder;
    float _leastShare = 0.1f;       // of the largest number: what is smaller beside it nobody reads
    float _farthestFromHit = 1.6f;  // units; a number that finds no room so near isn't shown
    IndicatorLook _hit, _critical, _frost, _poison;
    double _lastShowTime = 0;
    long long _lastShowFrame = -1;
    int _shownThisFrame = 0;
};
