#pragma once
#include "base/Colour.h"
#include "base/Ref.h"
#include "base/Vector.h"
#include "scene/Time.h"
#include "tween/Curve.h"
#include <algorithm>
#include <array>
#include <functional>
#include <string_view>

class SceneObject;
struct TweenState;  // in Tween.cpp

// Something that changes over time, or happens later. It ends silently when its target is gone, and never runs
// inside the call that makes it; a length of zero ends at its next turn. It starts from what the target holds when
// it begins to move, not when it is made. Unless said otherwise it runs on game time, along OutQuad.
//     Tween::Scale(Object(), {2, 2, 1}, 0.3f).After(1).Then(this, [this] { Pop(); });
class Tween {
public:
    Tween() = default;

    // Anything: a field, or what a pair of operations gets and sets.
    //     Tween::To<&CanvasGroup::alpha>(group, 0, 0.3f)
    //     Tween::To<&Slider::Value, &Slider::SetValue>(slider, 1, 0.3f)
    template <auto Field, class Owner, class Value> static Tween To(Owner& target, Value to, float seconds);
    template <auto Get, auto Set, class Owner, class Value> static Tween To(Owner& target, Value to, float seconds);
    // Gets the curve's value, 1 at the end.
    static Tween Change(Tracked& target, float seconds, std::function<void(float)> change);
    // Rounded; told only when it changed.
    static Tween Count(Tracked& target, int from, int to, float seconds, std::function<void(int)> show);
    static Tween Delay(Tracked& target, float seconds, std::function<void()> action);

    static Tween Move(SceneObject& target, Vector to, float seconds);                // in the world
    static Tween MoveAtSpeed(SceneObject& target, Vector to, float unitsPerSecond);  // Linear
    static Tween MoveLocal(SceneObject& target, Vector to, float seconds);           // within the parent
    // In the world; upwards on the screen.
    static Tween Jump(SceneObject& target, Vector to, float height, int jumps, float seconds);
    // A smooth line from where it is through all points.
    static Tween Path(SceneObject& target, std::vector<Vector> points, float seconds);
    static Tween PathAtSpeed(SceneObject& target, std::vector<Vector> points, float unitsPerSecond);
    static Tween Scale(SceneObject& target, Vector to, float seconds);
    static Tween Scale(SceneObject& target, float to, float seconds) { return Scale(target, {to, to, to}, seconds); }
    static Tween Turn(SceneObject& target, float toDegrees, float seconds);  // about the z axis, the shorter way
    static Tween TurnBy(SceneObject& target, float degrees, float seconds);  // also more than once round

    // Away from where it is and back again, exactly. Elasticity 0 swings only to one side, 1 as far to the other.
    static Tween PunchScale(SceneObject& target, Vector amount, float seconds, int swings = 10, float elasticity = 1);
    static Tween PunchPosition(SceneObject& target, Vector amount, float seconds, int swings = 10,
                               float elasticity = 1);
    static Tween PunchRotation(SceneObject& target, float degrees, float seconds, int swings = 10,
                               float elasticity = 1);
    static Tween ShakePosition(SceneObject& target, Vector strength, float seconds, int shakes = 10,
                               bool fadesOut = true);
    static Tween ShakeRotation(SceneObject& target, float degrees, float seconds, int shakes = 10,
                               bool fadesOut = true);

    // At the end; usually this, the action is dropped with it.
    Tween& Then(Tracked* owner, std::function<void()> action);
    Tween& OnStart(Tracked* owner, std::function<void()> action);  // once, when the delay is over
    // After each change, with the share of its time that is over.
    Tween& OnStep(Tracked* owner, std::function<void(float)> action);
    Tween& After(float seconds);
    Tween& Along(Curve curve);
    Tween& AtSpeed(float unitsPerSecond);  // the length follows from the distance when it begins; for To and Move
    Tween& Times(int count);               // plays so often; each time from the start
    Tween& Endless();
    Tween& BackAndForth();                // every second time backwards; there and back are two times
    Tween& Tagged(std::string_view tag);  // a literal
    Tween& InRealTime();
    Tween& InFixedStep();
    Tween& CarryingOn();  // made when another one ends, it takes over the time that one had left

    bool IsRunning() const { return _state; }  // or still to begin
    bool IsPaused() const;
    float Elapsed() const;          // seconds, its delay included
    float Left() const;             // seconds until the end of this time
    void SetPaused(bool isPaused);  // keeps what is left
    void Complete();                // jumps to the end and runs the end action at once; an endless one is killed
    void Kill();                    // runs nothing more

private:
    friend class Sequence;
    friend TweenState;
    struct Property {  // one to four floats of an object, and how to get at them
        void* owner;
        void (*get)(void* owner, float* parts);
        void (*set)(void* owner, const float* parts);
        int count;
    };
    static Tween ChangeProperty(Tracked& target, Property property, const float* to, float seconds);
    template <class Held, class Owner, class Get, class Set> static Tween ChangeHeld(Owner& target, Get, Set, Held to,
                                                                                     float seconds);
    TweenState& State();
    Ref<TweenState> _state;
};

// Tweens one after another, as one:
// Sequence(panel).Append(Tween::Scale(...)).Join(Tween::To<...>(...)).Wait(0.2f).Call(this, ...). Clock, tag, repeats
// and end are set on the tween that Play gives back.
class Sequence {
public:
    explicit Sequence(Tracked& target);
    Sequence& Append(Tween tween);                 // when all before it are over
    Sequence& Join(Tween tween);                   // together with the one before it
    Sequence& Insert(float seconds, Tween tween);  // so long after the beginning
    Sequence& Wait(float seconds);
    Sequence& Call(Tracked* owner, std::function<void()> action);
    Tween Play() { return _whole; }

private:
    Tween _whole;
    float _end = 0, _lastStart = 0;
};

struct Tweens {
    static void CompleteAll(const Tracked& target);
    static void KillAll(const Tracked& target);
    static void KillTagged(std::string_view tag);
    static void KillAll();
    static void Advance(Phase phase);  // oldest first
};

template <class Held, class Owner, class Get, class Set>
Tween Tween::ChangeHeld(Owner& target, Get, Set, Held to, float seconds) {
    static_assert(std::is_same_v<Held, float> || std::is_same_v<Held, Vector> || std::is_same_v<Held, Colour>,
                  "Count changes whole numbers, Change anything else");
    constexpr size_t size = sizeof(Held) / sizeof(float);
    using Parts = std::array<float, size>;
    const Parts goal = std::bit_cast<Parts>(to);
    const auto get = [](void* owner, float* parts) {
        std::ranges::copy(std::bit_cast<Parts>(Held(Get()(*static_cast<Owner*>(owner)))), parts);
    };
    const auto set = [](void* owner, const float* parts) {
        Parts held;
        std::copy_n(parts, size, held.begin());
        Set()(*static_cast<Owner*>(owner), std::bit_cast<Held>(held));
    };
    return ChangeProperty(target, {&target, get, set, size}, goal.data(), seconds);
}
template <auto Field, class Owner, class Value>
Tween Tween::To(Owner& target, Value to, float seconds) {
    using Held = std::remove_cvref_t<decltype(target.*Field)>;
    return ChangeHeld<Held>(
        target, [](Owner& owner) { return owner.*Field; }, [](Owner& owner, Held value) { owner.*Field = value; },
        static_cast<Held>(to), seconds);
}
template <auto Get, auto Set, class Owner, class Value>
Tween Tween::To(Owner& target, Value to, float seconds) {
    using Held = std::remove_cvref_t<std::invoke_result_t<decltype(Get), Owner&>>;
    return ChangeHeld<Held>(
        target, [](Owner& owner) { return std::invoke(Get, owner); },
        [](Owner& owner, Held value) { std::invoke(Set, owner, value); }, static_cast<Held>(to), seconds);
}
