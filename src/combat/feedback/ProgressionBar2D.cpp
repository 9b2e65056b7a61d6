#include "combat/feedback/ProgressionBar2D.h"

constexpr float BackgroundDelay = 0.25f;

void ProgressionBar2D::Describe(Description& bar) {
    bar.Fields<&ProgressionBar2D::healthHolder, &ProgressionBar2D::background, &ProgressionBar2D::foreground,
               &ProgressionBar2D::hasBackgroundFill, &ProgressionBar2D::_colours>();
}

void ProgressionBar2D::SetValue(float amount) {
    foregroundTween.Kill();
    backgroundTween.Kill();
    SetForegroundFillAmount(amount);
    if (hasBackgroundFill) SetBackgroundFillAmount(amount);
}

void ProgressionBar2D::SetValue(float currentValue, float maxValue, float duration) {
    const float share = currentValue / maxValue;
    if (!(share >= 0 && share <= 1)) return;
    foregroundTween.Complete();
    backgroundTween.Complete();
    if (currentValue <= 0) return SetValue(0);
    foregroundTween = Tween::To<&ProgressionBar2D::ForegroundFillAmount, &ProgressionBar2D::SetForegroundFillAmount>(
                          *this, share, duration)
                          .InRealTime();
    if (!hasBackgroundFill) return;
    backgroundTween = Tween::To<&ProgressionBar2D::BackgroundFillAmount, &ProgressionBar2D::SetBackgroundFillAmount>(
        *this, share, duration);
    backgroundTween.After(BackgroundDelay).InRealTime();
}

void ProgressionBar2D::SetForegroundFillAmount(float amount) {
    SetFill(foreground, amount);
    if (_colours.empty()) return;
    const float last = static_cast<float>(_colours.size() - 1);
    SetColor(_colours[static_cast<size_t>(std::clamp(amount * static_cast<float>(_colours.size()), 0.0f, last))]);
}

void ProgressionBar2D::SetColor(Colour colour) {
    if (foreground) foreground->colour = colour;
}
void ProgressionBar2D::ToggleHealthHolder(bool state) { healthHolder->SetActive(state); }
