/*
 * Gives touched elements their feedback: a shrink on press, the way back on release, then a sound
 * or a refusing shake on click. The release has to come before the click, since it notes whether
 * the element was usable and OnClick decides by that note. Targets come from the scale and
 * rotation saved on waking, so quick taps don't add up. ButtonHelper works apart from this.
 */
#include "toolkit/screen/Buttons.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"

void ShakeHead(SceneObject& element) {
    constexpr float SwingPixels = 12, MostDegrees = 12;  // its ends swing alike, however wide it is
    const auto* rectangle = element.Get<Rectangle>();
    const float arm = std::max(rectangle ? rectangle->Size().x / 2 : 0, 1.f);
    Emit(Content::Find<Signal>("toolkit/signals/error"));
    Tweens::CompleteAll(element);
    // An element 200 pixels wide has an arm of 100, and 12 / 100 radians are about 6.9 degrees.
    // Below a width of about 115 pixels the limit of 12 degrees takes over.
    Tween::PunchRotation(element, std::min(SwingPixels / arm / RadiansPerDegree, MostDegrees), 0.3f).InRealTime();
}

void UIAnimation::Describe(Description& animation) {
    animation.Fields<&UIAnimation::_audioSignal, &UIAnimation::_customTransform, &UIAnimation::_scaleMultiplier,
                     &UIAnimation::_duration, &UIAnimation::_rotAmount, &UIAnimation::_rotDuration,
                     &UIAnimation::_initialScaleForced>();
}

void UIAnimation::OnWake() {
    if (!_customTransform) _customTransform = Object();
    _initialScale = _initialScaleForced.value_or(_customTransform->scale);
    _initialRotation = _customTransform->rotation;
    // A deeper shrink is cut back: 0.9 becomes 0.965.
    _scaleMultiplier = std::clamp(_scaleMultiplier, 0.965f, 1.f);
}

void UIAnimation::OnClick() {
    if (_wasInteractable) Emit(_audioSignal);
    else if (Interface::IsInteractable(Object())) ShakeHead(*_customTransform);  // not on a screen that is leaving
}

void UIAnimation::Change(Vector scale, float degrees, float overshoot) {
    if (!Moves()) return;
    // Ends what still runs, so that press and release don't pull at the same scale together.
    Tweens::CompleteAll(*_customTransform);
    Tween::Scale(*_customTransform, scale, _duration).Along(OutBack).InRealTime();
    if (_rotAmount != 0)
        Tween::Turn(*_customTransform, degrees, _rotDuration).Along(OutBack.By(overshoot)).InRealTime();
}
void UIAnimation::OnPress(Vector) { Change(_initialScale * _scaleMultiplier, _rotAmount, 1.2f); }

void UIAnimation::OnRelease(Vector) {
    const auto* selectable = Get<Selectable>();
    _wasInteractable = !selectable || selectable->IsInteractable();
    Change(_initialScale, _initialRotation.AngleZ(), 2);
}

void ButtonHelper::Describe(Description& helper) {
    helper.Fields<&ButtonHelper::_pointerEvent, &ButtonHelper::_effectActive, &ButtonHelper::_logEvent,
                  &ButtonHelper::_scale>();
    helper.Operations<&ButtonHelper::OnButtonClick>();
}

void ButtonHelper::OnButtonClick() {
    if (!_logEvent.empty()) StudioHelper::DesignEvent("button", DesignDimensions{.Key1 = _logEvent});
    if (!_effectActive) return;
    // A squash that is cut short may leave a scale in between; the new one still ends at 1, as its
    // targets are absolute.
    Tweens::KillAll(Object());
    Sequence(Object()).Append(Tween::Scale(Object(), _scale, 0.1f)).Append(Tween::Scale(Object(), 1, 0.1f));
}
