#pragma once
#include "base/Area.h"
#include "base/Colour.h"

struct DamageSums;

struct IndicatorLook {
    static void Describe(Description& look);
    Colour colour, lowerColour = Clear;
    float extraSize = 0;  // pixels more than the usual letters
    float tilt = 0;       // degrees
    bool shouts = false;  // it ends with a mark, and quieter numbers give way to it
    friend bool operator==(const IndicatorLook&, const IndicatorLook&) = default;
};

// A number or a word over an enemy: it pops, rises, drifts aside and fades. There are many, so that each works out its
// place from its age instead of having tweens.
class DamagePointIndicator : public Component {
public:
    static void Describe(Description& indicator);
    void Init(class DPIManager& manager, Vector hitPoint, const IndicatorLook& look, float timescale);
    void Say(std::string text);
    void Count(float damage, const DamageSums& sums);  // the first hit of a sum
    bool Gathers(const DamageSums& sums, const IndicatorLook& look) const;
    void Add(float damage);  // a further one; shown at the next step
    void c_Update();         // returns to its pool when it has faded

    Area Room() const;  // in the world, all that it covers on its way
    void MoveBy(Vector offset) { _hitPoint += offset; }
    bool GivesWayTo(const DamagePointIndicator& newcomer) const;

    float FontSize = 33;

private:
    friend DPIManager;
    float Age() const { return static_cast<float>(Time::Game() - _startTime) * _timescale; }
    void ShowSum();

    Ref<class Label> DamageAmountText;
    Ref<class CanvasGroup> canvasGroup;
    Ref<class EzPoolObject> _poolObject;
    Ref<DPIManager> dpiManager;
    float fadeOutDuration = 0.5f, fadeOutBeginningDelay = 0.3f, moveDuration = 0.3f;  // seconds
    float _gatherSeconds = 0.5f;  // in which further hits add to it; each of them holds off the fading
    // Units that it rises at most; the share of them that it rises at least.
    float yAxisMoveThreshold = 1.7f, yAxisMoveThresholdOffset = 0.7f;
    float xzAxisMoveThreshold = 0.65f;  // units that it drifts to either side at most

    const DamageSums* _sums = nullptr;  // whose damage it counts, only to be compared; none for a word
    IndicatorLook _look;
    float _sum = 0, _shownSum = 0;
    Vector _hitPoint, _way, _letterSize;
    float _timescale = 1;
    float _lastHitAge = 0;
    double _startTime = 0;
};
