#pragma once
#include "base/Colour.h"
#include "toolkit/Singletons.h"

class DamagePointIndicator;
enum class PerformanceTier;

// The damage numbers of a fight, and the short words that towers put over an enemy. How many show at once depends on
// what the device can bear.
class DPIManager : public SingletonNonpersistent<DPIManager> {
public:
    static void Describe(Description& manager);

    void ShowDPI(float damage, Vector hitPoint, bool isCrit);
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
    void Show(DamagePointIndicator* indicator, std::string text, Vector hitPoint, Colour colour, float extraSize,
              float timescale);

    Ref<class Canvas> canvas;
    Ref<class EzPool> _numberPool, _textPool;
    Ref<SceneObject> _numberPoolHolder, _textPoolHolder;
    double _lastShowTime = 0;
    long long _lastShowFrame = -1;
    int _shownThisFrame = 0;
};
