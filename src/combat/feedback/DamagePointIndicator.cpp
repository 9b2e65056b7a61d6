/*
 * Init stores where, when and which way an indicator starts, and c_Update works out place, size
 * and opacity from its age alone. No step builds on the one before, so a skipped update does no
 * harm. Once faded, it hands itself back to the manager.
 */
#include "combat/feedback/DamagePointIndicator.h"
#include "combat/feedback/DPIManager.h"
#include "toolkit/EzPool.h"
#include "tween/Curve.h"
#include "ui/Graphic.h"

constexpr float PopSeconds = 0.14f, PopPeak = 1.25f;

void DamagePointIndicator::Describe(Description& indicator) {
    indicator.Fields<&DamagePointIndicator::DamageAmountText, &DamagePointIndicator::canvasGroup,
                     &DamagePointIndicator::FontSize, &DamagePointIndicator::_poolObject,
                     &DamagePointIndicator::fadeOutDuration, &DamagePointIndicator::moveDuration,
                     &DamagePointIndicator::yAxisMoveThreshold, &DamagePointIndicator::yAxisMoveThresholdOffset,
                     &DamagePointIndicator::xzAxisMoveThreshold, &DamagePointIndicator::fadeOutBeginningDelay>();
}

void DamagePointIndicator::Init(DPIManager& manager, std::string text, Vector hitPoint, Colour colour, float extraSize,
                                float timescale) {
    dpiManager = manager;
    DamageAmountText->text = std::move(text);
    DamageAmountText->style.colour = colour;
    DamageAmountText->style.size = FontSize + extraSize;

    // Those that follow each other part ways. It looks like chance, but takes no draw from the game's: how many numbers
    // a device shows must not change a battle.
    const auto share = [turn = ++_turn](double step) { return static_cast<float>(std::fmod(turn * step, 1)); };
    _hitPoint = hitPoint;
    // The first has share 0.618 and drifts 0.15 to the right; the second has 0.236 and drifts 0.34
    // to the left.
    _way.x = Mixed(-xzAxisMoveThreshold, xzAxisMoveThreshold, share(0.618));
    // The rise lies between 0.7 * 1.7 = 1.19 and 1.7 units.
    _way.y = yAxisMoveThreshold * Mixed(yAxisMoveThresholdOffset, 1.f, share(0.755));
    _timescale = timescale;
    _startTime = Time::Game();
    // Sets place, size and opacity at once, as ReturnToPool left it with an alpha of 0.
    c_Update();
}

// Before its beginning the share is 0, which the delayed fade relies on. A duration of 0 counts as
// over, and nothing is divided by it.
static float ShareOf(float age, float seconds) { return seconds > 0 ? std::clamp(age / seconds, 0.0f, 1.0f) : 1; }

static float PopScale(float age) {
    // Runs from 0 to 2: up to the peak in the first half, back to 1 in the second. At 0.035
    // seconds it is 0.5, and the scale 0.825.
    const float share = 2 * ShareOf(age, PopSeconds);
    return share < 1 ? Mixed(0.4f, PopPeak, share) : Mixed(PopPeak, 1, share - 1);
}

void DamagePointIndicator::c_Update() {
    // A timescale of 2 makes it age twice as fast, so by default it is gone after 0.4 seconds
    // instead of 0.8.
    const float age = static_cast<float>(Time::Game() - _startTime) * _timescale;
    const float fading = ShareOf(age - fadeOutBeginningDelay, fadeOutDuration);
    if (fading >= 1) return dpiManager->ReturnToPool(*this);

    // The drift takes half as long as the rise, so the path bends upwards.
    const Vector along{OutQuad.At(ShareOf(age, moveDuration / 2)), OutQuad.At(ShareOf(age, moveDuration))};
    Object().SetWorldPosition(_hitPoint + _way * along);
    const float gone = fading * fading * fading;  // late and quickly: half-clear letters are only a smudge
    // At an age of 0.55, fading is 0.5 and gone 0.125: the size is about 0.94 and the alpha 0.875.
    const float size = PopScale(age) * (1 - gone / 2);
    Object().scale = {size, size, 1};
    canvasGroup->alpha = 1 - gone;
}
