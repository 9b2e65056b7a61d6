#include "core/ui/UIEffects.h"
#include "ui/Graphic.h"

void UIEffectRefresher::Describe(Description& refresher) { refresher.Operations<&UIEffectRefresher::Refresh>(); }

void UIEffectRefresher::Refresh() {
    if (Object().IsActiveInScene()) Restart();
}

void UIEffectRefresher::RefreshAllIn(const SceneObject& screen) {
    for (const Ref<UIEffectRefresher>& refresher : screen.GetAllInChildren<UIEffectRefresher>()) refresher->Refresh();
}

void UIEffectRefresher::SetEffect(bool isEnabled) {
    if (auto* effect = Get<Shine>()) effect->SetEnabled(isEnabled);
}

Routine UIEffectRefresher::Restart() {
    SetEffect(false);
    co_await Frames(4);
    SetEffect(true);
}

void ShaderTime::Describe(Description& time) { time.Fields<&ShaderTime::_speed, &ShaderTime::_max>(); }

void ShaderTime::Loop() {
    Tween::Change(*this, _max / _speed, [this](float progress) { _value = progress * _max; })
        .Along(Linear)
        .Endless()
        .InFixedStep();
}

void ShaderTime::ResetTimer() {
    if (_value <= 0.7f * _max) return;
    Tweens::KillAll(*this);
    _value = 0;
    Loop();
}
