#include "tween/Tween.h"
#include "base/Log.h"
#include "scene/SceneObject.h"
#include "scene/Time.h"
#include <algorithm>
#include <memory>

struct TweenState : Tracked {
    struct Action {
        Ref<Tracked> owner;
        std::function<void()> run;
    };
    struct Part {  // of a sequence
        enum class Place { Before, Within, After };
        float at;
        std::unique_ptr<TweenState> tween;
        Place place = Place::Before;
    };

    float Length() const { return seconds * static_cast<float>(std::max(times, 1)); }
    using Tracked::EndLife;

    // What every turn needs comes first: thousands of them are gone through a frame.
    Ref<Tracked> target;
    double elapsed = 0;
    float delay = 0, seconds = 0;
    int times = 1;                     // 0: endless
    int round = 0;                     // of them
    long long madeAt = Time::Frame();  // the frame or fixed step that it was made in
    Clock clock = Clock::Game;
    Phase phase = Phase::Frame;
    bool goesBack = false, isPaused = false, carriesOn = false, hasBegun = false, isOver = false, hasStep = false;
    Curve curve = OutQuad;
    Tween::Property property{};  // or
    std::function<void(float)> change;
    std::array<float, 4> from{}, to{};  // of the property

    float speed = 0;
    std::function<float()> distance;  // to go from here, for a given speed
    Action start, end;
    Ref<Tracked> stepOwner;
    std::function<void(float)> step;
    std::vector<Part> parts;
    std::string_view tag;
};

static std::vector<std::unique_ptr<TweenState>> tweens;  // oldest first
static double leftover = 0;                              // of the tween whose end action is running

template <class Action, class... Args>
static void Run(const Action& action, Args... args) {
    try {
        if (action) action(args...);
    } catch (const std::exception& error) {
        Log::Error("a tween failed: ", error.what());
    }
}
static void Run(const TweenState::Action& action) {
    if (action.owner) Run(action.run);
}

static void End(TweenState& tween) {
    tween.isOver = true;
    tween.EndLife();
}

static float DistanceOf(const TweenState& tween) {
    if (tween.distance) return tween.distance();
    std::array<float, 4> from{};
    Run(tween.property.get, tween.property.owner, from.data());
    float sum = 0;
    for (size_t i = 0; i < from.size(); ++i) sum += (tween.to[i] - from[i]) * (tween.to[i] - from[i]);
    return std::sqrt(sum);
}

static void Begin(TweenState& tween) {
    if (std::exchange(tween.hasBegun, true)) return;
    if (tween.speed > 0) tween.seconds = DistanceOf(tween) / tween.speed;
    Run(tween.property.get, tween.property.owner, tween.from.data());
    Run(tween.start);
}

static void Show(TweenState& tween, double spent);
static void ShowShare(TweenState& tween, float share, bool isForwards);

// Brings the parts of a sequence to where they are so long after its beginning. Backwards the earliest has the last
// word.
static void ShowParts(TweenState& sequence, double time, bool isForwards) {
    using enum TweenState::Part::Place;
    for (size_t i = 0; i < sequence.parts.size() && !sequence.isOver; ++i) {
        auto& [at, part, place] = sequence.parts[isForwards ? i : sequence.parts.size() - 1 - i];
        const double spent = time - at - part->delay;
        const auto now = !Time::HasCome(0, spent) ? Before : Time::HasCome(part->Length(), spent) ? After : Within;
        if ((now == place && now != Within) || part->isOver || !part->target) continue;
        place = now;
        if (now != Before) Show(*part, std::clamp<double>(spent, 0, part->Length()));
        else {
            part->round = 0;
            ShowShare(*part, 0, false);
        }
        if (now == After) Run(part->end);
    }
}

static void ShowShare(TweenState& tween, float share, bool isForwards) {
    const float progress = share == 0 || share == 1 ? share : tween.curve.At(share);
    if (const auto& property = tween.property; property.set) {
        std::array<float, 4> parts = tween.to;
        if (progress != 1)
            for (size_t i = 0; i < parts.size(); ++i) parts[i] = Mixed(tween.from[i], tween.to[i], progress);
        Run(property.set, property.owner, parts.data());
    } else if (!tween.parts.empty()) {
        ShowParts(tween, progress * tween.seconds, isForwards);
    } else {
        Run(tween.change, progress);
    }
    if (tween.hasStep && tween.stepOwner && !tween.isOver) Run(tween.step, share);
}

static void Show(TweenState& tween, double spent) {
    Begin(tween);
    if (tween.isOver) return;
    const bool isDone = tween.times && Time::HasCome(tween.Length(), spent);
    const int round = tween.seconds <= 0 ? 0 : isDone ? tween.times - 1 : static_cast<int>(spent / tween.seconds);
    const auto isBackwards = [&](int of) { return tween.goesBack && of % 2; };
    if (round > tween.round) {  // the last one comes to its end first, then all begins anew
        ShowShare(tween, isBackwards(tween.round) ? 0 : 1, !isBackwards(tween.round));
        if (!tween.goesBack && !tween.parts.empty()) ShowParts(tween, -1, false);
    }
    tween.round = round;
    if (tween.isOver) return;
    const float share = isDone || tween.seconds <= 0 ? 1 : static_cast<float>(spent / tween.seconds - round);
    ShowShare(tween, isBackwards(round) ? 1 - share : share, !isBackwards(round));
}

static void Finish(TweenState& tween) {
    End(tween);
    Run(tween.end);
}

static void Complete(TweenState& tween) {
    if (tween.times == 0) return End(tween);
    Begin(tween);
    if (!tween.isOver) Show(tween, tween.Length());
    if (!tween.isOver) Finish(tween);
}

static TweenState& Make(Tracked& target, float seconds) {
    TweenState& state = *tweens.emplace_back(std::make_unique<TweenState>());
    state.target = target;
    state.seconds = std::max(seconds, 0.f);
    return state;
}

TweenState& Tween::State() {
    static TweenState& nobody = *new TweenState;  // takes what is said to a tween that is over
    return _state ? *_state.Get() : nobody;
}

Tween Tween::Change(Tracked& target, float seconds, std::function<void(float)> change) {
    Tween tween;
    TweenState& state = Make(target, seconds);
    state.change = std::move(change);
    tween._state = state;
    return tween;
}

Tween Tween::Delay(Tracked& target, float seconds, std::function<void()> action) {
    return Change(target, 0, nullptr).After(seconds).Then(&target, std::move(action));
}

Tween Tween::Count(Tracked& target, int from, int to, float seconds, std::function<void(int)> show) {
    return Change(target, seconds, [=, show = std::move(show), last = 0, hasShown = false](float progress) mutable {
        const int value =
            progress == 1 ? to : static_cast<int>(std::lround(from + (static_cast<double>(to) - from) * progress));
        if (std::exchange(hasShown, true) && value == last) return;
        last = value;
        show(value);
    });
}

Tween Tween::ChangeProperty(Tracked& target, Property property, const float* to, float seconds) {
    Tween tween = Change(target, seconds, nullptr);
    TweenState& state = tween.State();
    state.property = property;
    std::copy_n(to, property.count, state.to.begin());
    return tween;
}

Tween Tween::Move(SceneObject& target, Vector to, float seconds) {
    return To<&SceneObject::WorldPosition, &SceneObject::SetWorldPosition>(target, to, seconds);
}
Tween Tween::MoveAtSpeed(SceneObject& target, Vector to, float unitsPerSecond) {
    return Move(target, to, 0).AtSpeed(unitsPerSecond).Along(Linear);
}
Tween Tween::MoveLocal(SceneObject& target, Vector to, float seconds) {
    return To<&SceneObject::position>(target, to, seconds);
}
Tween Tween::Scale(SceneObject& target, Vector to, float seconds) {
    return To<&SceneObject::scale>(target, to, seconds);
}

// Changes that need to know where their target was when they began: change(from, progress).
template <auto Get, class Step>
static Tween ChangeFrom(SceneObject& target, float seconds, Step step) {
    return Tween::Change(target, seconds,
                         [&target, step, from = std::invoke(Get, target), hasBegun = false](float progress) mutable {
                             if (!std::exchange(hasBegun, true)) from = std::invoke(Get, target);
                             step(target, from, progress);
                         });
}

Tween Tween::Jump(SceneObject& target, Vector to, float height, int jumps, float seconds) {
    return ChangeFrom<&SceneObject::WorldPosition>(
               target, seconds,
               [=](SceneObject& object, Vector from, float progress) {
                   const float arc = progress * static_cast<float>(std::max(jumps, 1)), part = arc - std::floor(arc);
                   object.SetWorldPosition(
                       progress == 1 ? to : Mixed(from, to, progress) + Vector{0, 4 * height * part * (1 - part)});
               })
        .Along(Linear);
}

Tween Tween::Turn(SceneObject& target, float toDegrees, float seconds) {
    return ChangeFrom<&SceneObject::rotation>(
        target, seconds, [to = Rotation::AboutZ(toDegrees)](SceneObject& object, Rotation from, float progress) {
            object.rotation = progress == 1 ? to : Rotation::Mixed(from, to, progress);
        });
}
Tween Tween::TurnBy(SceneObject& target, float degrees, float seconds) {
    return ChangeFrom<&SceneObject::rotation>(target, seconds, [=](SceneObject& object, Rotation from, float progress) {
        object.rotation = from * Rotation::AboutZ(degrees * progress);
    });
}

namespace {
// A smooth line through all its points, measured so that one can go along it steadily.
struct Line {
    explicit Line(std::vector<Vector> through) : points(std::move(through)) {
        lengths.push_back(0);
        Vector last = points[0];
        for (int i = 1; i <= static_cast<int>(points.size() - 1) * StepsBetween; ++i) {
            const Vector next = At(static_cast<float>(i) / StepsBetween);
            lengths.push_back(lengths.back() + (next - last).Length());
            last = next;
        }
    }
    Vector At(float place) const {  // a whole number for each point
        const int last = static_cast<int>(points.size()) - 1,
                  i = std::clamp(static_cast<int>(place), 0, std::max(last - 1, 0));
        const auto point = [&](int index) { return points[static_cast<size_t>(std::clamp(index, 0, last))]; };
        const Vector a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
        const float t = place - static_cast<float>(i);
        return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) *
               0.5f;
    }
    Vector AtShare(float share) const {
        const float wanted = share * lengths.back();
        const size_t next = static_cast<size_t>(std::ranges::lower_bound(lengths, wanted) - lengths.begin());
        if (next == 0 || next >= lengths.size()) return next ? points.back() : points.front();
        const float step = lengths[next] - lengths[next - 1], part = step > 0 ? (wanted - lengths[next - 1]) / step : 0;
        return At((static_cast<float>(next - 1) + part) / StepsBetween);
    }
    static constexpr int StepsBetween = 10;
    std::vector<Vector> points;
    std::vector<float> lengths;  // up to each step
};
}

static Line LineFrom(Vector from, std::vector<Vector> points) {
    points.insert(points.begin(), from);
    return Line(std::move(points));
}

Tween Tween::Path(SceneObject& target, std::vector<Vector> points, float seconds) {
    Tween tween = Change(target, seconds, [&target, points, line = std::optional<Line>()](float progress) mutable {
        if (!line) line = LineFrom(target.WorldPosition(), points);
        target.SetWorldPosition(progress == 1 ? line->points.back() : line->AtShare(progress));
    });
    tween.State().distance = [&target, points] { return LineFrom(target.WorldPosition(), points).lengths.back(); };
    return tween;
}
Tween Tween::PathAtSpeed(SceneObject& target, std::vector<Vector> points, float unitsPerSecond) {
    return Path(target, std::move(points), 0).AtSpeed(unitsPerSecond).Along(Linear);
}

// How far off it is: from 1 down to nothing, to both sides.
static float Swing(float progress, int swings, float elasticity) {
    if (progress == 1) return 0;
    const float swing = std::sin(progress * static_cast<float>(std::max(swings, 1)) * Pi) * (1 - progress);
    return swing < 0 ? swing * elasticity : swing;
}

Tween Tween::PunchScale(SceneObject& target, Vector amount, float seconds, int swings, float elasticity) {
    return ChangeFrom<&SceneObject::scale>(target, seconds,
                                           [=](SceneObject& object, Vector from, float progress) {
                                               object.scale = from + amount * Swing(progress, swings, elasticity);
                                           })
        .Along(Linear);
}
Tween Tween::PunchPosition(SceneObject& target, Vector amount, float seconds, int swings, float elasticity) {
    return ChangeFrom<&SceneObject::position>(target, seconds,
                                              [=](SceneObject& object, Vector from, float progress) {
                                                  object.position = from + amount * Swing(progress, swings, elasticity);
                                              })
        .Along(Linear);
}
Tween Tween::PunchRotation(SceneObject& target, float degrees, float seconds, int swings, float elasticity) {
    return ChangeFrom<&SceneObject::rotation>(target, seconds,
                                              [=](SceneObject& object, Rotation from, float progress) {
                                                  const float swing = Swing(progress, swings, elasticity);
                                                  object.rotation =
                                                      swing == 0 ? from : from * Rotation::AboutZ(degrees * swing);
                                              })
        .Along(Linear);
}

Tween Tween::ShakePosition(SceneObject& target, Vector strength, float seconds, int shakes, bool fadesOut) {
    return ChangeFrom<&SceneObject::position>(target, seconds,
                                              [=](SceneObject& object, Vector from, float progress) {
                                                  object.position =
                                                      from + Shaken(progress, shakes, fadesOut) * strength;
                                              })
        .Along(Linear);
}
Tween Tween::ShakeRotation(SceneObject& target, float degrees, float seconds, int shakes, bool fadesOut) {
    return ChangeFrom<&SceneObject::rotation>(
               target, seconds,
               [=](SceneObject& object, Rotation from, float progress) {
                   object.rotation =
                       progress == 1 ? from : from * Rotation::AboutZ(degrees * Shaken(progress, shakes, fadesOut).x);
               })
        .Along(Linear);
}

Tween& Tween::Then(Tracked* owner, std::function<void()> action) {
    State().end = {owner, std::move(action)};
    return *this;
}
Tween& Tween::OnStart(Tracked* owner, std::function<void()> action) {
    State().start = {owner, std::move(action)};
    return *this;
}
Tween& Tween::OnStep(Tracked* owner, std::function<void(float)> action) {
    State().stepOwner = owner;
    State().hasStep = true;
    State().step = std::move(action);
    return *this;
}
Tween& Tween::After(float seconds) {
    State().delay = seconds;
    return *this;
}
Tween& Tween::Along(Curve curve) {
    State().curve = curve;
    return *this;
}
Tween& Tween::AtSpeed(float unitsPerSecond) {
    State().speed = unitsPerSecond;
    return *this;
}
Tween& Tween::Times(int count) {
    State().times = std::max(count, 1);
    return *this;
}
Tween& Tween::Endless() {
    State().times = 0;
    return *this;
}
Tween& Tween::BackAndForth() {
    State().goesBack = true;
    return *this;
}
Tween& Tween::Tagged(std::string_view tag) {
    State().tag = tag;
    return *this;
}
Tween& Tween::InRealTime() {
    State().clock = Clock::Real;
    return *this;
}
Tween& Tween::InFixedStep() {
    State().phase = Phase::FixedStep;
    State().madeAt = Time::FixedSteps();
    return *this;
}
Tween& Tween::CarryingOn() {
    State().carriesOn = true;
    State().elapsed = leftover;
    return *this;
}

bool Tween::IsPaused() const { return _state && _state->isPaused; }
float Tween::Elapsed() const { return _state ? static_cast<float>(_state->elapsed) : 0; }
float Tween::Left() const { return _state ? _state->delay + _state->Length() - Elapsed() : 0; }
void Tween::SetPaused(bool isPaused) {
    if (_state) _state->isPaused = isPaused;
}
void Tween::Complete() {
    if (_state) ::Complete(*_state);
}
void Tween::Kill() {
    if (_state) End(*_state);
}

Sequence::Sequence(Tracked& target) : _whole(Tween::Change(target, 0, nullptr)) { _whole.Along(Linear); }

Sequence& Sequence::Insert(float seconds, Tween tween) {
    TweenState &whole = _whole.State(), &part = tween.State();
    const auto found = std::ranges::find(tweens.rbegin(), tweens.rend(), &part, &std::unique_ptr<TweenState>::get);
    assert(found != tweens.rend() && !part.hasBegun && "a tween goes into one sequence, before it runs");
    if (part.speed > 0) {
        part.seconds = DistanceOf(part) / part.speed;
        part.speed = 0;
    }  // from where it is now
    _lastStart = seconds;
    whole.seconds = _end = std::max(_end, seconds + part.delay + part.Length());
    const auto next = std::ranges::find_if(whole.parts, [seconds](const auto& known) { return known.at > seconds; });
    whole.parts.insert(next, {seconds, std::move(*found)});
    tweens.erase(std::next(found).base());
    return *this;
}
Sequence& Sequence::Append(Tween tween) { return Insert(_end, tween); }
Sequence& Sequence::Join(Tween tween) { return Insert(_lastStart, tween); }
Sequence& Sequence::Wait(float seconds) {
    _whole.State().seconds = _end += seconds;
    _lastStart = _end;
    return *this;
}
Sequence& Sequence::Call(Tracked* owner, std::function<void()> action) {
    return Append(Tween::Delay(*owner, 0, std::move(action)));
}

template <class Which, class Action>
static void ForAll(Which which, Action action) {
    const size_t count = tweens.size();
    for (size_t i = 0; i < count; ++i)
        if (!tweens[i]->isOver && which(*tweens[i])) action(*tweens[i]);
}
void Tweens::CompleteAll(const Tracked& target) {
    ForAll([&](const TweenState& tween) { return tween.target == &target; }, Complete);
}
void Tweens::KillAll(const Tracked& target) {
    ForAll([&](const TweenState& tween) { return tween.target == &target; }, End);
}
void Tweens::KillTagged(std::string_view tag) {
    ForAll([&](const TweenState& tween) { return tween.tag == tag; }, End);
}
void Tweens::KillAll() { tweens.clear(); }

void Tweens::Advance(Phase phase) {
    const long long now = phase == Phase::FixedStep ? Time::FixedSteps() : Time::Frame();
    bool hasEnded = false;
    for (size_t i = 0; i < tweens.size(); ++i) {
        TweenState& tween = *tweens[i];
        if (!tween.isOver && !tween.target) End(tween);
        hasEnded |= tween.isOver;
        if (tween.isOver || tween.isPaused || tween.phase != phase) continue;

        const bool isNew = tween.madeAt == now;  // its time begins now: only what it took over may move it already
        if (isNew && !tween.carriesOn) continue;
        if (!isNew) tween.elapsed += tween.clock == Clock::Real ? Time::RealStep() : Time::Step();

        const double spent = tween.elapsed - tween.delay;
        if (!Time::HasCome(0, spent)) continue;
        Begin(tween);
        if (isNew && tween.seconds <= 0) continue;  // or hops without length would follow each other for ever
        if (!tween.isOver) Show(tween, spent);
        if (tween.isOver || tween.times == 0 || !Time::HasCome(tween.Length(), spent)) continue;
        leftover = std::max(0.0, spent - tween.Length());
        Finish(tween);
        leftover = 0;
        hasEnded = true;
    }
    if (hasEnded) std::erase_if(tweens, [](const auto& tween) { return tween->isOver; });
}
