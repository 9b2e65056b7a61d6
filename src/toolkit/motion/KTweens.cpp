#include "toolkit/motion/KTweens.h"
#include "render/Renderer.h"
#include "scene/Time.h"
#include "ui/Graphic.h"
#include <algorithm>

namespace {
template <class Value>
struct Record {
    Value start, end;
    float duration, elapsed;  // below 0: it waits
    int reversals;            // still to come; below 0: none
    bool isInWorld;
    union {
        Value* value;         // what changes
        SceneObject* object;  // or whose place or turn in the world
    };
    Lifetime life;  // of whatever holds it
    int* place;     // where its KTweens keeps its index; none once it is over
};

template <class Value>
std::vector<Record<Value>> records;  // in the order in which they were started

Vector Between(Vector from, Vector to, float share) { return Mixed(from, to, share); }
Colour Between(Colour from, Colour to, float share) { return Mixed(from, to, share); }
float Between(float from, float to, float share) { return Mixed(from, to, share); }
Rotation Between(Rotation from, Rotation to, float share) { return Rotation::Mixed(from, to, share); }

void SetInWorld(SceneObject& object, Vector place) { object.SetWorldPosition(place); }
void SetInWorld(SceneObject& object, Rotation turned) { object.SetWorldRotation(turned); }
template <class Value> void SetInWorld(SceneObject&, Value) {}  // others have none
}

template <class Value>
static void Start(KTweens::Channel channel, SceneObject& object, const Tracked& holder, Value& value, const Value& from,
                  const Value& to, const KTweenCourse& course, bool isInWorld = false) {
    if (course.duration <= 0 || !KTweenJobHandler::Instance()) return;
    KTweens* known = object.Get<KTweens>();
    KTweens& tweens = known ? *known : object.Add<KTweens>();
    if (tweens.IsPlaying(channel)) return;
    const int reversals = course.loopMode == KTweenLoopMode::PingPong ? course.repeatCount : -1;
    tweens.places[channel] = static_cast<int>(records<Value>.size());
    Record<Value> record{from,      to,       course.duration, -std::max(course.delay, 0.f), reversals,
                         isInWorld, {&value}, holder.Life(),   &tweens.places[channel]};
    if (isInWorld) record.object = &object;
    records<Value>.push_back(record);
}

template <class Value>
static void Advance(Record<Value>& record, float step) {
    if (record.elapsed < 0) {
        record.elapsed = std::min(record.elapsed + step, 0.f);
        return;
    }
    record.elapsed += step;
    const float share = std::min(record.elapsed / record.duration, 1.f);
    const Value value = Between(record.start, record.end, share * share * (3 - 2 * share));
    if (record.isInWorld) SetInWorld(*record.object, value);
    else *record.value = value;
    if (record.elapsed < record.duration || record.reversals-- < 0) return;
    record.elapsed = 0;
    std::swap(record.start, record.end);
}

template <class Value>
static void AdvanceAll(float step) {
    auto& all = records<Value>;
    size_t kept = 0;
    for (size_t i = 0; i < all.size(); ++i) {
        Record<Value>& record = all[i];
        if (!record.place) continue;
        if (record.life.IsOver()) record.elapsed = record.duration;
        else Advance(record, step);
        if (record.elapsed >= record.duration) {
            *record.place = -1;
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
    AdvanceAll<Vector>(step);
    AdvanceAll<Rotation>(step);
    AdvanceAll<Colour>(step);
    AdvanceAll<float>(step);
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

void KTweenMove(SceneObject& object, Vector position, const KTweenCourse& course) {
    Start(KTweens::Position, object, object, object.position, object.WorldPosition(), position, course, true);
}
void KTweenLocalMove(SceneObject& object, Vector position, const KTweenCourse& course) {
    Start(KTweens::Position, object, object, object.position, object.position, position, course);
}
void KTweenScale(SceneObject& object, Vector scale, const KTweenCourse& course) {
    Start(KTweens::Size, object, object, object.scale, object.scale, scale, course);
}
void KTweenRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course) {
    Start(KTweens::Turn, object, object, object.rotation, object.WorldRotation(), rotation,
          {course.duration, course.delay}, true);
}
void KTweenLocalRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course) {
    Start(KTweens::Turn, object, object, object.rotation, object.rotation, rotation, {course.duration, course.delay});
}
void KTweenColor(Image& image, Colour colour, const KTweenCourse& course) {
    Start(KTweens::Tint, image.Object(), image, image.colour, image.colour, colour, course);
}
void KTweenColor(SpriteRenderer& renderer, Colour colour, const KTweenCourse& course) {
    Start(KTweens::Tint, renderer.Object(), renderer, renderer.colour, renderer.colour, colour, course);
}
void KTweenFillAmount(Image& image, float fillAmount, const KTweenCourse& course) {
    Start(KTweens::Fill, image.Object(), image, image.fillAmount, image.fillAmount, fillAmount, course);
}
