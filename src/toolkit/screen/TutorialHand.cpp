/*
 * Moves a hand over the screen to show a tap or a drag, and in a second component lets a hand
 * follow the pointer. SetTap and SetPathDraw first reset the hand through KillTutorial, then build
 * an endless sequence and keep it in _drawOrTap. Places in the world become pixels while the
 * sequence is built, so a camera that moves later doesn't shift a path that is already running.
 */
#include "toolkit/screen/TutorialHand.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "scene/Time.h"

void TutorialHand::Describe(Description& hand) {
    hand.Required<&TutorialHand::_handHolder, &TutorialHand::_handPoint>();
}

Tween TutorialHand::Fade(float alpha, float duration) {
    return Tween::To<&Image::colour>(*_handPoint, _handPoint->colour.WithAlpha(alpha), duration);
}

void TutorialHand::MoveTo(Vector screenPoint, float duration, Callback<> onComplete) {
    Tween::Move(*_handHolder, screenPoint, duration).Along(InOutQuad).Then(this, [onComplete] { onComplete(); });
}

void TutorialHand::KillAllTween() {
    // The endless sequence is made on this component, not on the holder or the image, so it is
    // stopped through its own handle. The other two calls end single moves and fades, such as
    // those of MoveTo and ShowHand.
    _drawOrTap.Kill();
    Tweens::KillAll(*_handHolder);
    Tweens::KillAll(*_handPoint);
}

void TutorialHand::KillTutorial() {
    KillAllTween();
    _handPoint->colour.a = 0;
    _handHolder->scale = {1, 1, 1};
}

void TutorialHand::SetTap() {
    KillTutorial();
    Fade(1, 0.2f);
    _drawOrTap = Sequence(*this)
                     .Append(Tween::Scale(*_handHolder, 0.8f, 0.5f))
                     .Append(Tween::Scale(*_handHolder, 1, 0.5f))
                     .Play()
                     .Endless();
}
void TutorialHand::SetTap(Vector screenPoint) {
    _handHolder->SetWorldPosition(screenPoint);
    SetTap();
}

void TutorialHand::SetTap(const SceneObject& thing) { SetTap(Canvas::ScreenPlaceOf(thing)); }

void TutorialHand::SetMainCam(Camera& camera) { _mainCamera = camera; }

Vector TutorialHand::OnScreen(Vector worldPlace) const {
    const Camera* camera = _mainCamera ? _mainCamera.Get() : Camera::Main();
    // With no camera at all the place is taken as pixels already.
    return camera ? camera->ToScreen(worldPlace) : worldPlace;
}

void TutorialHand::SetPathDraw(const std::vector<Ref<SceneObject>>& objects, const SceneObject* continuousObject) {
    std::vector<Vector> points;
    for (const SceneObject& object : Living(objects)) points.push_back(object.WorldPosition());
    const Vector continuousPoint = continuousObject ? continuousObject->WorldPosition() : Vector{};
    // The pointer to a local is enough, because the other overload reads it only while it builds
    // the sequence.
    SetPathDraw(points, continuousObject ? &continuousPoint : nullptr);
}

void TutorialHand::SetPathDraw(const std::vector<Vector>& allPointsToGoThrough, const Vector* continuousPoint) {
    constexpr float UnitsPerSecond = 0.5f;
    const auto isContinuous = [=](Vector point) {
        // Matched by place, within 0.00001 units, so each point of the path that lies there counts
        // as continuous.
        return continuousPoint && (point - *continuousPoint).SquaredLength() < 1e-10f;
    };
    // Comes before the test for an empty path, which therefore leaves the hand hidden.
    KillTutorial();
    if (allPointsToGoThrough.empty()) return;
    _handHolder->SetWorldPosition(OnScreen(allPointsToGoThrough[0]));

    Sequence drag(*this);
    drag.Append(Fade(1, 0.2f)).Append(Tween::Move(*_handHolder, OnScreen(allPointsToGoThrough[0]), 0));
    for (size_t next = 1; next < allPointsToGoThrough.size(); ++next) {
        const Vector from = allPointsToGoThrough[next - 1], to = allPointsToGoThrough[next];
        // A smaller hand is a pressed one. For A, B, C with B continuous it presses at A, passes B
        // and lifts at C; without a continuous point it also lifts and presses again at B.
        if (!isContinuous(from)) drag.Append(Tween::Scale(*_handHolder, 0.8f, 0.3f));
        // The time comes from the distance in the world, not in pixels: 2 units take 4 seconds.
        drag.Append(Tween::Move(*_handHolder, OnScreen(to), (to - from).Length() / UnitsPerSecond).Along(Linear));
        if (!isContinuous(to)) drag.Append(Tween::Scale(*_handHolder, 1, 0.3f));
    }
    _drawOrTap = drag.Append(Fade(0, 0.2f)).Play().Endless().After(0.2f);
}

void HandMouseCursor::Describe(Description& cursor) {
    cursor.Required<&HandMouseCursor::_holderRect, &HandMouseCursor::_downGO, &HandMouseCursor::_upGO>();
}

void HandMouseCursor::Show(bool isDown) {
    _downGO->SetActive(isDown);
    _upGO->SetActive(!isDown);
}

void HandMouseCursor::OnFrame() {
    // At 60 frames a second the hand covers about a sixth of the remaining way in each. From a
    // step of 0.1 seconds on it lands on the pointer, and the limit keeps it from shooting past.
    const float share = std::clamp(Time::RealStep() * 10, 0.f, 1.f);
    _holderRect->SetWorldPosition(Mixed(_holderRect->WorldPosition(), Pointer::Position(), share));
    if (Pointer::WentDown()) Show(true);
    if (Pointer::WentUp()) Show(false);
}
