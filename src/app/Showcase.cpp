#include "app/Showcase.h"
#include "audio/Audio.h"
#include "base/Random.h"
#include "lobby/ui/PopBoxController.h"
#include "render/Camera.h"
#include "render/Renderer.h"
#include "ui/Graphic.h"

constexpr int CoinsPerShot = 25;

void Showcase::Describe(Description& showcase) {
    showcase
        .Fields<&Showcase::_dust, &Showcase::_dustCount, &Showcase::_way, &Showcase::_ballSpeed, &Showcase::_lapsToFire,
                &Showcase::_ball, &Showcase::_tower, &Showcase::_charge, &Showcase::_shot, &Showcase::_coins>();
    showcase.Operations<&Showcase::OpenKit, &Showcase::OpenDemos>();
}

void Showcase::OnStart() {
    const Area room = Camera::Main()->VisibleArea();
    for (int i = 0; i < _dustCount; ++i) {
        SceneObject& speck =
            _dust.MakeAt(room.At({Random::Between(0.f, 1.f), Random::Between(0.f, 1.f)}), Object()).Object();
        speck.scale = Vector{1, 1, 1} * Random::Between(0.4f, 1.f);
        _drifting.emplace_back(speck);
    }
    Play();
}

// Hundreds of specks are moved in one place; larger ones are nearer and faster.
void Showcase::OnFrame() {
    const Area room = Camera::Main()->VisibleArea();
    for (SceneObject& speck : Living(_drifting)) {
        speck.position += Vector{0.1f, 0.5f} * (speck.scale.x * Time::Step());
        if (speck.position.y > room.top) speck.position.y = room.bottom;
        if (speck.position.x > room.right) speck.position.x = room.left;
    }
}

Routine Showcase::Play() {
    for (;;) {
        _ball->SetWorldPosition(_way[0]);
        const Tween lap = Lap().Play();
        co_await Until([lap] { return !lap.IsRunning(); });
        Charge(static_cast<float>(++_laps) / static_cast<float>(_lapsToFire));
        if (_laps < _lapsToFire) continue;
        co_await GameSeconds(0.2f);
        Fire();
        _laps = 0;
    }
}

Sequence Showcase::Lap() const {
    Sequence lap(*_ball);
    for (size_t i = 1; i < _way.size(); ++i)
        lap.Append(Tween::Move(*_ball, _way[i], (_way[i] - _way[i - 1]).Length() / _ballSpeed).Along(Linear));
    return lap;
}

void Showcase::Charge(float share) { Tween::Scale(*_charge, {share, 1, 1}, 0.1f); }

void Showcase::Fire() {
    _shot->Play();
    Sequence(*_tower)
        .Append(Tween::Scale(*_tower, {1.12f, 0.86f, 1}, 0.05f))
        .Append(Tween::Scale(*_tower, {0.94f, 1.1f, 1}, 0.06f))
        .Append(Tween::Scale(*_tower, 1, 0.12f));
    Charge(0);
    Tween::Count(*_coins, _earned, _earned + CoinsPerShot, 0.4f, [this](int coins) { _coins->text = Text(coins); });
    _earned += CoinsPerShot;
}

void Showcase::OpenKit() { PopBoxController::Instance().OpenBox("scenes/Kit"); }
void Showcase::OpenDemos() { PopBoxController::Instance().OpenBox("scenes/Demos"); }
