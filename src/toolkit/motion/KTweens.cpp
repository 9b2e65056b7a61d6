#include "toolkit/motion/KTweens.h"
#include "render/Renderer.h"
#include "scene/Time.h"
#include "ui/Graphic.h"
#include <algorithm>

namespace {
template <class Value>
struct Record {
    Value start, end;
    float duration, delay, elapsed;
    int reversals;                        // still to come; below 0: none
    Ref<Tracked> target;
    void (*set)(Tracked& target, const Value& value);
    int* place;                           // where its owner keeps its index; none once it is over
};

template <class Value>
std::vector<Record<Value>> records;       // in the order in which they were started
}

template <class Value>
static void Start(KTweens::Channel channel, SceneObject& object, Tracked& target, const Value& from, const Value& to, const KTweenCourse& course,
                  void (*set)(Tracked&, const Value&)) {
    if (course.duration <= 0 || !KTweenJobHandler::Instance()) return;
    KTweens* known = object.Get<KTweens>();
    KTweens& tweens = known ? *known : object.Add<KTweens>();
    if (tweens.IsPlaying(channel)) return;
    const int reversals = course.loopMode == KTweenLoopMode::PingPong ? course.repeatCount : -1;
    tweens.places[channel] = static_cast<int>(records<Value>.size());
    records<Value>.push_back({from, to, course.duration, course.delay, 0, reversals, target, set, &tweens.places[channel]});
}

static Vector Between(Vector from, Vector to, float share) { return Mixed(from, to, share); }
static Colour Between(Colour from, Colour to, float share) { return Mixed(from, to, share); }
static float Between(float from, float to, float share) { return Mixed(from, to, share); }
static Rotation Between(Rotation from, Rotation to, float share) { return Rotation::Mixed(from, to, share); }

template <class Value>
static void Advance(float step) {
    auto& all = records<Value>;
    size_t kept = 0;
    for (size_t i = 0; i < all.size(); ++i) {
        Record<Value>& record = all[i];
        Tracked* target = record.place ? record.target.Get() : nullptr;
        if (target && record.delay <= 0) {
            record.elapsed += step;
            const float share = std::min(record.elapsed / record.duration, 1.f);
            record.set(*target, Between(record.start, record.end, share * share * (3 - 2 * share)));
            if (record.elapsed >= record.duration && record.reversals-- >= 0) {
                record.elapsed = 0;
                std::swap(record.start, record.end);
            }
        }
        record.delay = std::max(record.delay - step, 0.f);
        if (!target || record.elapsed >= record.duration) {
            if (record.place) *record.place = -1;
            continue;
        }
        if (kept != i) {
            *record.place = static_cast<int>(kept);
            all[kept] = record;
        }
        ++kept;
    }
    all.resize(kept);
}

void KTweenJobHandler::OnFrame() {
    const float step = Time::Step();
    Advance<Vector>(step);
    Advance<Rotation>(step);
    Advance<Colour>(step);
    Advance<float>(step);
}

template <class Value>
static void Release(int& place) {
    if (place >= 0) records<Value>[static_cast<size_t>(place)].place = nullptr;
    place = -1;
}
void KTweens::Kill() {
    Release<Vector>(places[Position]);
    Release<Rotation>(places[Turn]);
    Release<Vector>(places[Size]);
    Release<Colour>(places[Tint]);
    Release<float>(places[Fill]);
}
void KTweenKill(SceneObject& object) {
    if (auto* tweens = object.Get<KTweens>()) tweens->Kill();
}

static SceneObject& ObjectOf(Tracked& target) { return static_cast<SceneObject&>(target); }

void KTweenMove(SceneObject& object, Vector position, const KTweenCourse& course) {
    Start<Vector>(KTweens::Position, object, object, object.WorldPosition(), position, course,
                  [](Tracked& target, const Vector& place) { ObjectOf(target).SetWorldPosition(place); });
}
void KTweenLocalMove(SceneObject& object, Vector position, const KTweenCourse& course) {
    Start<Vector>(KTweens::Position, object, object, object.position, position, course, [](Tracked& target, const Vector& place) { ObjectOf(target).position = place; });
}
void KTweenScale(SceneObject& object, Vector scale, const KTweenCourse& course) {
    Start<Vector>(KTweens::Size, object, object, object.scale, scale, course, [](Tracked& target, const Vector& size) { ObjectOf(target).scale = size; });
}
void KTweenRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course) {
    Start<Rotation>(KTweens::Turn, object, object, object.WorldRotation(), rotation, {course.duration, course.delay},
                    [](Tracked& target, const Rotation& turned) { ObjectOf(target).SetWorldRotation(turned); });
}
void KTweenLocalRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course) {
    Start<Rotation>(KTweens::Turn, object, object, object.rotation, rotation, {course.duration, course.delay},
                    [](Tracked& target, const Rotation& turned) { ObjectOf(target).rotation = turned; });
}
void KTweenColor(Image& image, Colour colour, const KTweenCourse& course) {
    Start<Colour>(KTweens::Tint, image.Object(), image, image.colour, colour, course, [](Tracked& target, const Colour& tint) { static_cast<Image&>(target).colour = tint; });
}
void KTweenColor(SpriteRenderer& renderer, Colour colour, const KTweenCourse& course) {
    Start<Colour>(KTweens::Tint, renderer.Object(), renderer, renderer.colour, colour, course,
                  [](Tracked& target, const Colour& tint) { static_cast<SpriteRenderer&>(target).colour = tint; });
}
void KTweenFillAmount(Image& image, float fillAmount, const KTweenCourse& course) {
    Start<float>(KTweens::Fill, image.Object(), image, image.fillAmount, fillAmount, course,
                 [](Tracked& target, const float& amount) { static_cast<Image&>(target).fillAmount = amount; });
}
