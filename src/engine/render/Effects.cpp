#include "render/Renderer.h"
#include "render/Sprite.h"
#include "scene/Time.h"
#include <algorithm>

void TrailRenderer::Describe(Description& renderer) {
    Renderer::Describe(renderer);
    renderer.Fields<&TrailRenderer::seconds, &TrailRenderer::width, &TrailRenderer::from, &TrailRenderer::to,
                    &TrailRenderer::isEmitting, &TrailRenderer::isGlowing>();
}

void TrailRenderer::OnLateFrame() {
    std::erase_if(_points, [this](const Point& point) { return Time::HasCome(point.at + seconds, Time::Game()); });
    if (isEmitting) _points.push_back({WorldPosition(), Time::Game()});
}

void TrailRenderer::Draw(Painter& painter) const {
    static std::vector<Vector> line;  // from the object backwards
    line.clear();
    for (auto point = _points.rbegin(); point != _points.rend(); ++point)
        if (line.empty() || line.back() != point->place) line.push_back(point->place);
    painter.SetGlowing(isGlowing);
    painter.DrawLine(line, width, 0, from, to);
    painter.SetGlowing(false);
}

void ReadValue(ParticleEffect::Range& value, const Node& node, Reading& reading) {
    if (node.kind != Node::Kind::List) {
        ReadValue(value.low, node, reading);
        return void(value.high = value.low);
    }
    if (node.items.size() != 2) return Mistake(node, "a number or [low, high] is wanted here");
    ReadValue(value.low, node.items[0], reading);
    ReadValue(value.high, node.items[1], reading);
}
void WriteValue(const ParticleEffect::Range& value, Node& node, const Writing& writing) {
    WriteValue(std::vector{value.low, value.high}, node, writing);
}

void ParticleEffect::Describe(Description& effect) {
    Renderer::Describe(effect);
    effect.Fields<&ParticleEffect::sprite, &ParticleEffect::burst, &ParticleEffect::perSecond, &ParticleEffect::seconds,
                  &ParticleEffect::life, &ParticleEffect::speed, &ParticleEffect::size, &ParticleEffect::direction,
                  &ParticleEffect::turning, &ParticleEffect::gravity, &ParticleEffect::drag, &ParticleEffect::spread,
                  &ParticleEffect::from, &ParticleEffect::to, &ParticleEffect::endSize, &ParticleEffect::playsOnEnable,
                  &ParticleEffect::isGlowing, &ParticleEffect::isRealTime>();
}

// Not the game's own chance: what can only be seen must not change what happens.
static float RandomShare() {
    static uint32_t state = 1;
    state = state * 1664525 + 1013904223;
    return static_cast<float>(state >> 8) / (1 << 24);
}
static float Pick(ParticleEffect::Range range) { return Mixed(range.low, range.high, RandomShare()); }

void ParticleEffect::OnEnable() {
    if (playsOnEnable) Play();
}
void ParticleEffect::OnDisable() {
    Clear();
    _isEmitting = _isRunning = false;
}

void ParticleEffect::Play() {
    _time = _owed = 0;
    _isEmitting = perSecond > 0;
    _isRunning = true;
    Emit(burst);
}
void ParticleEffect::Stop() { _isEmitting = false; }
void ParticleEffect::Clear() { _particles.clear(); }
bool ParticleEffect::IsPlaying() const { return _isEmitting || !_particles.empty(); }

void ParticleEffect::Emit(int count) {
    const float scale = Object().WorldScale().x, turned = Object().WorldRotation().AngleZ();
    for (int i = 0; i < count; ++i) {
        const Vector offset = Turned({spread * std::sqrt(RandomShare()), 0}, 360 * RandomShare());
        const float angle = Pick(direction) + turned;
        _particles.push_back({.place = WorldPosition() + offset * scale,
                              .velocity = Turned({Pick(speed) * scale, 0}, angle),
                              .age = 0,
                              .life = Pick(life),
                              .size = Pick(size) * scale,
                              .angle = angle,
                              .turning = Pick(turning)});
    }
}

void ParticleEffect::OnFrame() {
    const float step = isRealTime ? Time::RealStep() : Time::Step();
    for (Particle& particle : _particles) {
        particle.age += step;
        particle.velocity = particle.velocity * std::exp(-drag * step) - Vector{0, gravity * step};
        particle.place += particle.velocity * step;
        particle.angle += particle.turning * step;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });

    if (_isEmitting) {
        _time += step;
        _owed += perSecond * step;
        const int due = static_cast<int>(_owed);
        _owed -= static_cast<float>(due);
        Emit(due);
        if (seconds > 0 && _time >= seconds) Stop();
    }
    if (_isRunning && !IsPlaying()) {
        _isRunning = false;
        OnStopped.Raise();
    }
}

namespace {
struct SoftDisc : Sprite {
    static constexpr int Size = 64;
    SoftDisc() { SetMeasures({Size, Size}); }
    Pixels Make() const override {
        Pixels pixels{Size, Size, {}};
        for (int i = 0; i < Size * Size; ++i) {
            const Vector place{static_cast<float>(i % Size) + 0.5f - Size / 2.f,
                               static_cast<float>(i / Size) + 0.5f - Size / 2.f};
            const float depth = std::max(1 - place.Length() / (Size / 2.f), 0.f);
            pixels.rgba.insert(pixels.rgba.end(),
                               {255, 255, 255, static_cast<unsigned char>(255 * depth * depth * (3 - 2 * depth))});
        }
        return pixels;
    }
};
}

void ParticleEffect::Draw(Painter& painter) const {
    static const Sprite& disc = *new SoftDisc;  // outlives every effect
    painter.SetGlowing(isGlowing);
    for (const Particle& particle : _particles) {
        const float age = particle.age / particle.life, shownSize = particle.size * Mixed(1, endSize, age);
        const Vector right = Turned({shownSize, 0}, particle.angle);
        painter.PushPlacement({particle.place, right, {-right.y, right.x}});
        painter.Draw(sprite ? *sprite : disc, {-0.5f, -0.5f, 0.5f, 0.5f}, Mixed(from, to, age));
        painter.PopPlacement();
    }
    painter.SetGlowing(false);
}
