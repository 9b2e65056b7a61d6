#include "render/Camera.h"
#include "scene/Time.h"
#include "tween/Curve.h"
#include <algorithm>

static std::vector<Ref<Camera>> cameras;  // those that are switched on, in that order
static std::vector<Ref<CameraView>> views;

void Camera::Describe(Description& camera) {
    camera.Fields<&Camera::orthographicSize, &Camera::background, &Camera::blendSeconds>();
}
void Camera::OnEnable() { cameras.emplace_back(this); }
void Camera::OnDisable() { std::erase(cameras, this); }

Camera* Camera::Main() {
    std::erase(cameras, nullptr);
    return cameras.empty() ? nullptr : cameras.front().Get();
}

void CameraView::Describe(Description& view) { view.Fields<&CameraView::orthographicSize, &CameraView::priority>(); }
void CameraView::OnEnable() { views.emplace_back(this); }
void CameraView::OnDisable() { std::erase(views, this); }

void Camera::OnLateFrame() {
    std::erase(views, nullptr);
    const auto view = std::ranges::max_element(views, {}, [](const CameraView* known) { return known->priority; });
    if (view == views.end()) return;
    if (_view != *view) {
        _since = _view ? Time::Real() : Time::Real() - blendSeconds;  // the first one is there at once
        _formerPlace = WorldPosition();
        _formerSize = orthographicSize;
        _view = *view;
    }
    const float passed = blendSeconds > 0 ? std::min(static_cast<float>(Time::Real() - _since) / blendSeconds, 1.f) : 1;
    const float share = InOutQuad.At(passed);
    orthographicSize = Mixed(_formerSize, _view->orthographicSize, share);
    Object().SetWorldPosition(Mixed(_formerPlace, _view->WorldPosition(), share));
}

Placement Camera::View() const {
    const Vector place = WorldPosition();
    const float scale = PixelsPerUnit();
    return {ScreenSize / 2 - place * scale, {scale, 0}, {0, scale}};
}
Vector Camera::ToScreen(Vector worldPlace) const { return View()(worldPlace); }
Vector Camera::ToWorld(Vector screenPlace) const {
    const Vector place = WorldPosition() + (screenPlace - ScreenSize / 2) / PixelsPerUnit();
    return {place.x, place.y};
}
Vector Camera::ToViewport(Vector worldPlace) const {
    const Vector place = ToScreen(worldPlace);
    return {place.x / ScreenSize.x, place.y / ScreenSize.y};
}
Area Camera::VisibleArea() const { return Area::Around(WorldPosition(), ScreenSize / PixelsPerUnit()); }

namespace {
struct Shake {
    double start;
    float seconds;
    std::function<Vector(float)> offset;  // by its progress
};
std::vector<Shake> shakes;
}

static void ForgetEndedShakes() {
    const double now = Time::Real();
    std::erase_if(shakes,
                  [now](const Shake& shake) { return now < shake.start || now >= shake.start + shake.seconds; });
}

static void AddShake(float seconds, std::function<Vector(float)> offset) {
    ForgetEndedShakes();  // without a display nobody asks for them
    shakes.push_back({Time::Real(), seconds, std::move(offset)});
}

void CameraShake::Push(Vector force, float seconds) {
    constexpr float SwingsPerSecond = 17;
    AddShake(seconds, [=](float progress) {
        const float strength = (1 - progress) * (1 - progress);
        return force * (strength * std::cos(2 * Pi * SwingsPerSecond * seconds * progress));
    });
}

void CameraShake::Rattle(float strength, float seconds) {
    const int places = static_cast<int>(25 * seconds);
    AddShake(seconds, [=](float progress) { return Shaken(progress, places) * strength; });
}

Vector CameraShake::Offset() {
    ForgetEndedShakes();
    const double now = Time::Real();
    Vector offset;
    for (const auto& [start, seconds, offsetAt] : shakes) offset += offsetAt(static_cast<float>(now - start) / seconds);
    return offset;
}
