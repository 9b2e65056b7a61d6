#include "core/ui/UIEffect.h"
#include "scene/Time.h"
#include "tween/Tween.h"
#include <array>

void UIEffect::Describe(Description& effect) {
    Graphic::Describe(effect);
    effect.Fields<&UIEffect::_seconds, &UIEffect::_pause, &UIEffect::_width, &UIEffect::_margin>();
}

void UIEffect::OnFrame() {
    _time += Time::RealStep();
    if (_time > _seconds + _pause) _time = 0;
}

void UIEffect::Draw(Painter& painter) const {
    if (_time > _seconds) return;
    const Area area = Filled().Grown(-_margin);
    const float width = _width * area.Width(), slant = area.Height() / 2;
    const float middle = Mixed(area.left - width - slant, area.right + width + slant, _time / _seconds);
    std::array<MeshPoint, 6> points;
    for (size_t i = 0; i < 3; ++i) {    // dark, light, dark
        const float x = middle + (static_cast<float>(i) - 1) * width / 2;
        const Colour light = colour.WithAlpha(i == 1 ? colour.a : 0);
        points[2 * i] = {{x - slant, area.bottom}, {}, light};
        points[2 * i + 1] = {{x + slant, area.top}, {}, light};
    }
    constexpr uint16_t triangles[] = {0, 1, 2, 2, 1, 3, 2, 3, 4, 4, 3, 5};
    painter.PushClip(area);
    painter.Mesh(nullptr, points, triangles);
    painter.PopClip();
}

void UIEffectRefresher::Describe(Description& refresher) { refresher.Operations<&UIEffectRefresher::Refresh>(); }

void UIEffectRefresher::Refresh() {
    if (Object().IsActiveInScene()) Restart();
}

Routine UIEffectRefresher::Restart() {
    const Ref<UIEffect> effect = Get<UIEffect>();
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
