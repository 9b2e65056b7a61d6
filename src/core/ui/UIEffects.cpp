#include "core/ui/UIEffects.h"
#include "tween/Tween.h"
#include "ui/Graphic.h"

void UIEffectRefresher::Describe(Description& refresher) { refresher.Operations<&UIEffectRefresher::Refresh>(); }

void UIEffectRefresher::Refresh() {
    if (Object().IsActiveInScene()) Restart();
}

Routine UIEffectRefresher::Restart() {
    const Ref<Shine> effect = Get<Shine>();
    if (effect) effect->SetEnabled(false);
    co_await Frames(4);
    if (effect) effect->SetEnabled(true);
}

void ShaderTime::Describe(Description& time) { time.Fields<&ShaderTime::_speed, &ShaderTime::_max>(); }

void ShaderTime::Loop() {
    Tween::Change(*this, _max / _speed, [this](float progress) { _value = progress * _max; }).Along(Linear).Endless().InFixedStep();
}

void ShaderTime::ResetTimer() {
    if (_value <= 0.7f * _max) return;
    Tweens::KillAll(*this);
    _value = 0;
    Loop();
}
