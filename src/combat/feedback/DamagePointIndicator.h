#pragma once
#include "base/Colour.h"

// A number or a word over an enemy: it pops, rises, drifts aside and fades. There are many, so that each works out its
// place from its age instead of having tweens.
class DamagePointIndicator : public Component {
public:
    static void Describe(Description& indicator);
    void Init(class DPIManager& manager, std::string text, Vector hitPoint, Colour colour, float extraSize,
              float timescale);
    void c_Update();  // returns to its pool when it has faded

    float FontSize = 33;

private:
    friend DPIManager;
    Ref<class Label> DamageAmountText;
    Ref<class CanvasGroup> canvasGroup;
    Ref<class EzPoolObject> _poolObject;
    Ref<DPIManager> dpiManager;
    float fadeOutDuration = 0.5f, fadeOutBeginningDelay = 0.3f, moveDuration = 0.3f;  // seconds
    // Units that it rises at most; the share of them that it rises at least.
    float yAxisMoveThreshold = 1.7f, yAxisMoveThresholdOffset = 0.7f;
    float xzAxisMoveThreshold = 0.65f;  // units that it drifts to either side at most

    static inline int _turn = 0;  // how many have come
    Vector _hitPoint, _way;
    float _timescale = 1;
    double _startTime = 0;
};
