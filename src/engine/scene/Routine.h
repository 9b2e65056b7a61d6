#pragma once
#include "scene/SceneObject.h"
#include "scene/Time.h"
#include <coroutine>
#include <exception>
#include <optional>

// What a routine waits for: co_await GameSeconds(0.5f). All but EndOfFrame take at least until the next frame (or
// fixed step).
class Wait {
public:
    Wait(Phase phase, Clock clock, float seconds, int turns = 1)
        : _phase(phase), _clock(clock), _due(Now() + seconds), _firstTurn(Turns() + turns) {}
    Wait(std::function<bool()> condition) : Wait(Phase::Frame, Clock::Game, 0) { _condition = std::move(condition); }

    bool IsOver(Phase phase) const {
        return phase == _phase && Turns() >= _firstTurn && (_condition ? _condition() : Time::HasCome(_due, Now()));
    }

    bool await_ready() const { return false; }
    template <class Promise> void await_suspend(std::coroutine_handle<Promise> routine) {
        routine.promise().state->Suspend(this);
    }
    void await_resume() const {}

private:
    double Now() const { return _clock == Clock::Real ? Time::Real() : Time::Game(); }
    long long Turns() const { return _phase == Phase::FixedStep ? Time::FixedSteps() : Time::Frame(); }

    Phase _phase;
    Clock _clock;
    double _due;
    long long _firstTurn;
    std::function<bool()> _condition;
};

inline Wait Frames(int count) { return {Phase::Frame, Clock::Game, 0, count}; }
inline Wait NextFrame() { return Frames(1); }
inline Wait NextFixedStep() { return {Phase::FixedStep, Clock::Game, 0}; }
inline Wait EndOfFrame() { return {Phase::FrameEnd, Clock::Game, 0, 0}; }  // after all late steps of this one
inline Wait GameSeconds(float seconds) { return {Phase::Frame, Clock::Game, seconds}; }
inline Wait RealSeconds(float seconds) { return {Phase::Frame, Clock::Real, seconds}; }
inline Wait Until(std::function<bool()> condition) { return {std::move(condition)}; }  // asked once a frame

// A routine under way, as the frame loop sees it.
struct RoutineState {
    ~RoutineState();  // logs an error that nobody waited for
    void Suspend(const Wait* until) {
        wait = until;
        isRunning = false;
    }
    std::string ErrorText();
    bool IsAbandoned() const { return isStopped || (hasOwner && !owner) || (object && object->Rests() != rests); }

    std::coroutine_handle<> frame;  // empty once it is over
    const Wait* wait = nullptr;
    std::vector<std::shared_ptr<RoutineState>> waiting;  // they go on when this one is over
    std::weak_ptr<RoutineState> awaited;                 // this one waits for it
    std::exception_ptr error;
    Ref<Tracked> owner;
    Ref<SceneObject> object;  // of an owner that is a component
    int rests = 0;
    bool hasOwner = false, isStopped = false, isErrorSeen = false;
    bool isRunning = true;  // it begins inside the call that makes it
};
template <class T> struct TaskState : RoutineState {
    std::optional<T> value;
};
template <> struct TaskState<void> : RoutineState {};

namespace Routines {
void Begin(std::shared_ptr<RoutineState> routine, std::coroutine_handle<> frame, Tracked* owner, SceneObject* object);
std::shared_ptr<TaskState<void>> NewState();
void Resume(Phase phase);  // in the order in which they were started
void StopAll(const Tracked& owner);
void DropAbandoned();
void DropAll();
}

template <class T> struct TaskPromise {
    std::shared_ptr<TaskState<T>> state = std::make_shared<TaskState<T>>();
    void return_value(T value) { state->value = std::move(value); }
};
template <> struct TaskPromise<void> {
    std::shared_ptr<TaskState<void>> state = Routines::NewState();
    void return_void() {}
};

// A function that takes its time. It runs to its first wait inside the call, then goes on once a frame, always on
// the main thread. One that belongs to an object ends with it, silently; a component's also when the object is switched
// off. Whoever waits for it gets its answer or its error; waiting for one that ended early goes on at the next turn.
// Stopping one also stops what it waits for, if that belongs to the same owner and nobody else waits.
template <class T>
class Task {
public:
    struct promise_type : TaskPromise<T> {
        promise_type() { Begin(nullptr, nullptr); }
        template <class First, class... Others>
        promise_type(First& first, Others&...) {  // for a member function the first one is its object
            if constexpr (std::derived_from<First, Component>) Begin(&first, &first.Object());
            else if constexpr (std::derived_from<First, Tracked>) Begin(&first, nullptr);
            else Begin(nullptr, nullptr);
        }
        Task get_return_object() { return Task(this->state); }
        std::suspend_never initial_suspend() { return {}; }
        std::suspend_never final_suspend() noexcept {
            this->state->frame = nullptr;
            return {};
        }
        void unhandled_exception() { this->state->error = std::current_exception(); }

    private:
        void Begin(Tracked* owner, SceneObject* object) {
            Routines::Begin(this->state, std::coroutine_handle<promise_type>::from_promise(*this), owner, object);
        }
    };

    Task() = default;
    bool IsRunning() const { return _state && _state->frame && !_state->IsAbandoned(); }
    bool HasFailed() const { return _state && _state->error; }
    std::string Error() const { return _state ? _state->ErrorText() : ""; }  // asking counts as having seen it
    // Empty until it is there.
    const T* Answer() const
        requires(!std::is_void_v<T>)
    {
        return _state && _state->value ? &*_state->value : nullptr;
    }
    void Stop() {
        if (_state) _state->isStopped = true;
    }

    bool await_ready() const { return !_state || !_state->frame; }
    template <class Promise> void await_suspend(std::coroutine_handle<Promise> routine) {
        routine.promise().state->Suspend(nullptr);
        routine.promise().state->awaited = _state;
        _state->waiting.push_back(routine.promise().state);
    }
    T await_resume() const {
        if (_state && _state->error) {
            _state->isErrorSeen = true;
            std::rethrow_exception(_state->error);
        }
        if constexpr (!std::is_void_v<T>)
            return _state && _state->value ? *_state->value
                                           : throw std::runtime_error("the task ended without an answer");
    }

private:
    explicit Task(std::shared_ptr<TaskState<T>> state) : _state(std::move(state)) {}
    std::shared_ptr<TaskState<T>> _state;
};

// Whatever a reference names may be gone after the first wait. Only the object of a member function may be one.
template <class... Arguments>
constexpr bool areCopies = (!std::is_reference_v<Arguments> && ...);
template <std::derived_from<Tracked> Owner, class... Arguments>
constexpr bool areCopies<Owner&, Arguments...> = areCopies<Arguments...>;

template <class T, class... Arguments>
struct std::coroutine_traits<Task<T>, Arguments...> {
    static_assert(areCopies<Arguments...>,
                  "a routine takes copies and Refs, and is no lambda: references may be gone after the first wait");
    using promise_type = typename Task<T>::promise_type;
};
