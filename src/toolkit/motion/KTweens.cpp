#include "toolkit/motion/KTweens.h"
#include "render/Renderer.h"
#include "ui/Graphic.h"

constexpr Curve Smooth{[](float progress, float) { return SmoothStep(0, 1, progress); }};

template <class Make>
static void Begin(KTweens::Channel channel, SceneObject& object, const KTweenCourse& course, Make make) {
    KTweens* known = object.Get<KTweens>();
    KTweens& tweens = known ? *known : object.Add<KTweens>();
    if (course.duration <= 0 || tweens.IsPlaying(channel)) return;
    Tween& tween = tweens.tweens[channel] = make();
    tween.After(std::max(course.delay, 0.f)).Along(Smooth);
    if (course.loopMode == KTweenLoopMode::PingPong && course.repeatCount >= 0)
        tween.BackAndForth().Times(course.repeatCount + 2);
}

void KTweens::Kill() {
    for (Tween& tween : tweens) tween.Kill();
}
void KTweenKill(SceneObject& object) {
    if (auto* tweens = object.Get<KTweens>()) tweens->Kill();
}

void KTweenMove(SceneObject& object, Vector position, const KTweenCourse& course) {
    Begin(KTweens::Position, object, course, [&] { return Tween::Move(object, position, course.duration); });
}
void KTweenLocalMove(SceneObject& object, Vector position, const KTweenCourse& course) {
    Begin(KTweens::Position, object, course, [&] { return Tween::MoveLocal(object, position, course.duration); });
}
void KTweenScale(SceneObject& object, Vector scale, const KTweenCourse& course) {
    Begin(KTweens::Size, object, course, [&] { return Tween::Scale(object, scale, course.duration); });
}
void KTweenRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course) {
    Begin(KTweens::Turn, object, {course.duration, course.delay}, [&] {
        return Tween::Change(object, course.duration, [&object, from = object.WorldRotation(), rotation](float share) {
            object.SetWorldRotation(Rotation::Mixed(from, rotation, share));
        });
    });
}
void KTweenLocalRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course) {
    Begin(KTweens::Turn, object, {course.duration, course.delay}, [&] {
        return Tween::Change(object, course.duration, [&object, from = object.rotation, rotation](float share) {
            object.rotation = Rotation::Mixed(from, rotation, share);
        });
    });
}
void KTweenColor(Image& image, Colour colour, const KTweenCourse& course) {
    Begin(KTweens::Tint, image.Object(), course,
          [&] { return Tween::To<&Image::colour>(image, colour, course.duration); });
}
void KTweenColor(SpriteRenderer& renderer, Colour colour, const KTweenCourse& course) {
    Begin(KTweens::Tint, renderer.Object(), course,
          [&] { return Tween::To<&SpriteRenderer::colour>(renderer, colour, course.duration); });
}
void KTweenFillAmount(Image& image, float fillAmount, const KTweenCourse& course) {
    Begin(KTweens::Fill, image.Object(), course,
          [&] { return Tween::To<&Image::fillAmount>(image, fillAmount, course.duration); });
}
