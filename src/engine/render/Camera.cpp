#include "render/Camera.h"
#include "scene/Time.h"
#include <algorithm>
#include <numbers>

static std::vector<Ref<Camera>> cameras;    // those that are switched on, in that order
static std::vector<Ref<CameraView>> views;

void Camera::Describe(Description& camera) { camera.Fields<&Camera::orthographicSize, &Camera::background>(); }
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
    orthographicSize = (*view)->orthographicSize;
    Object().SetWorldPosition((*view)->WorldPosition());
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
    Vector force;
    double start;
    float seconds;
};
std::vector<Shake> shakes;
}

void CameraShake::Push(Vector force, float seconds) { shakes.push_back({force, Time::Real(), seconds}); }

Vector CameraShake::Offset() {
    constexpr float SwingsPerSecond = 17;
    const double now = Time::Real();
    std::erase_if(shakes, [now](const Shake& shake) { return now < shake.start || now >= shake.start + shake.seconds; });
    Vector offset;
    for (const auto& [force, start, seconds] : shakes) {
        const float age = static_cast<float>(now - start), strength = 1 - age / seconds;
        offset += force * (strength * strength * std::cos(2 * std::numbers::pi_v<float> * SwingsPerSecond * age));
    }
    return offset;
}
