#include "toolkit/motion/Swings.h"

void RotateAlways::Describe(Description& rotator) {
    rotator.Fields<&RotateAlways::Speed, &RotateAlways::Axis, &RotateAlways::clock>();
}

void RotateAlways::OnFrame() {
    const float half = Speed * (clock == Clock::Real ? Time::RealStep() : Time::Step()) / 2, sine = std::sin(half);
    const Rotation step{Axis == Axis::X ? sine : 0, Axis == Axis::Y ? sine : 0, Axis == Axis::Z ? sine : 0,
                        std::cos(half)};
    const Rotation turned = Object().rotation * step;
    // Or it drifts.
    const float length =
        std::sqrt(turned.x * turned.x + turned.y * turned.y + turned.z * turned.z + turned.w * turned.w);
    Object().rotation = {turned.x / length, turned.y / length, turned.z / length, turned.w / length};
}

void BouncyAnimation::Describe(Description& bouncer) {
    bouncer.Fields<&BouncyAnimation::IsPaused, &BouncyAnimation::Randomize, &BouncyAnimation::Speed,
                   &BouncyAnimation::XAmplitude, &BouncyAnimation::YAmplitude>();
}

void BouncyAnimation::OnWake() {
    if (Randomize) _randomOffset = Random::Value();
    _originalScale = Object().scale;
}

void BouncyAnimation::OnFrame() {
    if (IsPaused) return;
    const float angle = Speed * (_randomOffset + static_cast<float>(Time::Game()));
    Object().scale =
        _originalScale + Vector{std::abs(XAmplitude * std::sin(angle)), std::abs(YAmplitude * std::cos(angle))};
}

void ScaleUpDown::Describe(Description& breather) { breather.Fields<&ScaleUpDown::_speed, &ScaleUpDown::_magnitude>(); }

void ScaleUpDown::OnFrame() {
    const float way = std::fmod(static_cast<float>(Time::Game()) * _speed, 2 * _magnitude);
    const float shrunk = 1 - (_magnitude - std::abs(way - _magnitude));
    Object().scale = {shrunk, shrunk, shrunk};
}
