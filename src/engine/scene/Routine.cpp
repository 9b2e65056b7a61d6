#include "scene/Routine.h"
#include "base/Log.h"
#include <limits>

using State = std::shared_ptr<RoutineState>;
static std::vector<State> routines;

RoutineState::~RoutineState() {
    if (error && !isErrorSeen) Log::Error("a routine failed: ", ErrorText());
}

std::string RoutineState::ErrorText() {
    isErrorSeen = true;
    if (!error) return {};
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& failure) {
        return failure.what();
    } catch (...) {
        return "an unknown error";
    }
}

std::shared_ptr<TaskState<void>> Routines::NewState() { return std::make_shared<TaskState<void>>(); }

void Routines::Begin(State routine, std::coroutine_handle<> frame, Tracked* owner, SceneObject* object) {
    routine->frame = frame;
    routine->owner = owner;
    routine->hasOwner = owner;
    routine->object = object;
    routine->rests = object ? object->Rests() : 0;
    routine->isStopped = object && !object->IsActiveInScene();
    routines.push_back(std::move(routine));
}

static void Drop(RoutineState& routine) {
    if (!routine.frame || routine.isRunning) return;
    static const Wait over(Phase::Frame, Clock::Game, -1e30f, std::numeric_limits<int>::min());
    for (const State& waiting : std::exchange(routine.waiting, {})) waiting->wait = &over;
    if (const State inner = routine.awaited.lock();
        inner && inner->owner && inner->owner == routine.owner && inner->waiting.size() == 1)
        inner->isStopped = true;
    std::exchange(routine.frame, nullptr).destroy();
}

static void Run(State routine) {
    if (routine->IsAbandoned()) return Drop(*routine);
    routine->wait = nullptr;
    routine->awaited.reset();
    routine->isRunning = true;
    routine->frame.resume();
    if (routine->frame) return;
    for (State& waiting : std::exchange(routine->waiting, {})) Run(std::move(waiting));
}

void Routines::Resume(Phase phase) {
    const size_t count = routines.size();
    bool hasEnded = false;
    for (size_t i = 0; i < count; ++i) {
        RoutineState& routine = *routines[i];
        try {
            if (routine.frame && (routine.IsAbandoned() || (routine.wait && routine.wait->IsOver(phase))))
                Run(routines[i]);
        } catch (...) {  // the condition it waits for
            routine.error = std::current_exception();
            Drop(routine);
        }
        hasEnded |= !routines[i]->frame;
    }
    if (hasEnded) std::erase_if(routines, [](const State& routine) { return !routine->frame; });
}

void Routines::StopAll(const Tracked& owner) {
    for (const State& routine : routines)
        if (routine->hasOwner && routine->owner == &owner) routine->isStopped = true;
}

void Routines::DropAbandoned() {
    for (size_t i = 0; i < routines.size(); ++i)
        if (routines[i]->IsAbandoned()) Drop(*routines[i]);
}

void Routines::DropAll() {
    for (size_t i = 0; i < routines.size(); ++i) Drop(*routines[i]);
    routines.clear();
}
