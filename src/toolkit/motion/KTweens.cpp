#include "toolkit/motion/KTweens.h"
#include "render/Renderer.h"
#include "ui/Graphic.h"

constexpr Curve Smooth{[](float progress, float) { return SmoothStep(0, 1, progress); }};

static SceneObject& ObjectOf(SceneObject& object) { return object; }
static SceneObject& ObjectOf(Component& component) { return component.Object(); }
static Rotation Mixed(Rotation from, Rotation to, float share) { return Rotation::Mixed(from, to, share); }

// Changes a field, or what a pair of operations gets and sets, from what it is now, however long the tween waits.
template <auto Get, auto Set = nullptr, class Target, class Value>
static void Begin(KTweens::Channel channel, Target& target, Value to, const KTweenCourse& course) {
    SceneObject& object = ObjectOf(target);
    KTweens* known = object.Get<KTweens>();
    KTweens& tweens = known ? *known : object.Add<KTweens>();
    if (course.duration <= 0 || tweens.IsPlaying(channel)) return;
    const auto change = [&target, from = Value(std::invoke(Get, target)), to](float share) {
        const Value value = share == 1 ? to : Mixed(from, to, share);
        if constexpr (std::is_member_object_pointer_v<decltype(Get)>) target.*Get = value;
        else std::invoke(Set, target, value);
    };
    Tween& tween = tweens.tweens[channel] = Tween::Change(target, course.duration, change);
    tween.After(std::max(course.delay, 0.f)).Along(Smooth);
    if (course.loopMode == KTweenLoopMode::PingPong && course.repeatCount >= 0)
        tween.BackAndForth().Times(course.repeatCount + 2);
}

void KTweens::Kill() {
    for (Tween& tween : tweens) tween.Kill();
}
void KTweenKill(SceneObject& object) {
    if (auto* known = object.Get<KTweens>())
        for (const auto channel : {KTweens::Position, KTweens::Turn, KTweens::Size}) known->tweens[channel].Kill();
}

void KTweenMove(SceneObject& object, Vector position, const KTweenCourse& course) {
    Begin<&SceneObject::WorldPosition, &SceneObject::SetWorldPosition>(KTweens::Position, object, position, course);
}
void KTweenLocalMove(SceneObject& object, Vector position, const KTweenCourse& course) {
    Begin<&SceneObject::position>(KTweens::Position, object, position, course);
}
void KTweenScale(SceneObject& object, Vector scale, const KTweenCourse& course) {
    Begin<&SceneObject::scale>(KTweens::Size, object, scale, course);
}
void KTweenRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course) {
    Begin<&SceneObject::WorldRotation, &SceneObject::SetWorldRotation>(KTweens::Turn, object, rotation,
                                                                       {course.duration, course.delay});
}
void KTweenLocalRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course) {
    Begin<&SceneObject::rotation>(KTweens::Turn, object, rotation, {course.duration, course.delay});
}
void KTweenColor(Image& image, Colour colour, const KTweenCourse& course) {
    Begin<&Image::colour>(KTweens::Tint, image, colour, course);
}
void KTweenColor(SpriteRenderer& renderer, Colour colour, const KTweenCourse& course) {
    Begin<&SpriteRenderer::colour>(KTweens::Tint, renderer, colour, course);
}
void KTweenFillAmount(Image& image, float fillAmount, const KTweenCourse& course) {
    Begin<&Image::fillAmount>(KTweens::Fill, image, fillAmount, course);
}
