#include "combat/feedback/DamagePointIndicator.h"
#include "base/Random.h"
#include "combat/feedback/DPIManager.h"
#include "toolkit/EzPool.h"
#include "tween/Curve.h"
#include "ui/Graphic.h"

void DamagePointIndicator::Describe(Description& indicator) {
    indicator.Fields<&DamagePointIndicator::DamageAmountText, &DamagePointIndicator::canvasGroup,
                     &DamagePointIndicator::FontSize, &DamagePointIndicator::_poolObject,
                     &DamagePointIndicator::fadeOutDuration, &DamagePointIndicator::moveDuration,
                     &DamagePointIndicator::yAxisMoveThreshold, &DamagePointIndicator::yAxisMoveThresholdOffset,
                     &DamagePointIndicator::xzAxisMoveThreshold, &DamagePointIndicator::fadeOutBeginningDelay,
                     &DamagePointIndicator::_greatScale, &DamagePointIndicator::_greatTilt>();
}

void DamagePointIndicator::Init(std::string text, DPIManager& manager, Vector hitPoint, Colour colour, float extraSize,
                                float timescale) {
    dpiManager = manager;
    DamageAmountText->text = std::move(text);
    DamageAmountText->colour = colour;
    DamageAmountText->style.size = FontSize + extraSize;
    Object().rotation = Rotation::AboutZ(extraSize > 0 ? _greatTilt : 0);
    _size = extraSize > 0 ? _greatScale : 1;

    _hitPoint = hitPoint;
    _rise = Random::Between(yAxisMoveThreshold * yAxisMoveThresholdOffset, yAxisMoveThreshold);
    _drift = {Random::Between(-xzAxisMoveThreshold, xzAxisMoveThreshold), 0,
              Random::Between(-xzAxisMoveThreshold, xzAxisMoveThreshold)};
    _timescale = timescale;
    _startTime = Time::Game();
    c_Update();
}

static float ShareOf(float age, float seconds) { return seconds > 0 ? std::clamp(age / seconds, 0.0f, 1.0f) : 1; }

static float PopScale(float age) {
    return age < 0.07f ? Mixed(0.4f, 1.25f, age / 0.07f) : Mixed(1.25f, 1, ShareOf(age - 0.07f, 0.07f));
}

void DamagePointIndicator::c_Update() {
    const float age = static_cast<float>(Time::Game() - _startTime) * _timescale;
    const float fading = ShareOf(age - fadeOutBeginningDelay, fadeOutDuration);
    if (fading >= 1) return dpiManager->ReturnToPool(*this);

    const Vector drift = _drift * OutQuad.At(ShareOf(age, moveDuration / 2));
    Object().SetWorldPosition(_hitPoint + drift + Vector{0, _rise * OutQuad.At(ShareOf(age, moveDuration)), 0});
    const float size = _size * PopScale(age);
    Object().scale = {size, size, 1};
    canvasGroup->alpha = 1 - OutQuad.At(fading);
}
