#include "scene/World.h"
#include "base/Log.h"
#include "input/Pointer.h"
#include "scene/Routine.h"
#include "tween/Tween.h"
#include "ui/Touch.h"
#include <algorithm>
#include <tuple>

constexpr int MaxFixedStepsPerFrame = 5;

// Lower orders first; among equals as they came.
static void Sort(std::vector<Ref<Component>>& components, int Description::* order) {
    const auto isBefore = [order](Component* a, Component* b) { return a->Type().*order < b->Type().*order; };
    for (auto next = components.begin(); next != components.end(); ++next)
        std::rotate(std::upper_bound(components.begin(), next, *next, isBefore), next, next + 1);
}

static auto& releases = *new std::vector<void (*)()>;

void World::AtEnd(void (*release)()) { releases.push_back(release); }

static void ReleaseAll() {
    while (!releases.empty()) {
        const auto release = releases.back();
        releases.pop_back();
        release();
    }
}

World::World() {
    assert(!_current && "one world at a time");
    ReleaseAll();  // what was made before any world has seen other content
    _current = this;
    Time::_game = Time::_real = 0;
    Time::_frame = Time::_fixedSteps = 0;
    Time::_scale = 1;
    Time::_fixedStep = 0.02f;
    Time::_isFixedStep = false;
    _root._isActiveInScene = true;
}

World::~World() {
    _isClosing = true;
    const auto all = _root.GetAllInChildren<Component>();
    for (Component& component : Living(all)) Guarded(component, &Component::OnQuit);
    _root._isActiveInScene = false;  // whatever last steps make now never wakes
    do {
        while (!_root._children.empty()) DestroyNow(*_root._children.back());
        DestroyDying();
    } while (!_root._children.empty());
    Routines::DropAll();
    Tweens::KillAll();
    ReleaseAll();
    _current = nullptr;
}

void World::Frame(float realSeconds) {
    ++Time::_frame;
    SampleInput();
    Interface::Advance();
    Time::_realStep = realSeconds;
    Time::_real += realSeconds;
    Time::_utc += realSeconds;
    const float gameSeconds = realSeconds * Time::Scale();
    Time::_game += gameSeconds;
    RunFixedSteps();

    Time::_step = gameSeconds;
    RunDueStarts();
    RunStep(_frameTurns, &Component::OnFrame, &Component::_hasFrame);
    Routines::Resume(Phase::Frame);
    Tweens::Advance(Phase::Frame);
    RunStep(_lateTurns, &Component::OnLateFrame, &Component::_hasLateFrame);
    Routines::Resume(Phase::FrameEnd);
    DestroyDying();
}

void World::Run(float seconds, float frameSeconds) {
    for (int frames = static_cast<int>(std::lround(seconds / frameSeconds)); frames > 0; --frames) Frame(frameSeconds);
}

void World::RunFixedSteps() {
    for (int steps = 0; Time::HasCome(_fixedTime + Time::FixedStep(), Time::Game()); ++steps) {
        if (steps == MaxFixedStepsPerFrame) {
            _fixedTime = Time::Game();
            return;
        }
        ++Time::_fixedSteps;
        _fixedTime += Time::FixedStep();
        Time::_step = Time::FixedStep();
        Time::_isFixedStep = true;
        RunDueStarts();
        RunStep(_fixedTurns, &Component::OnFixedStep, &Component::_hasFixedStep);
        Routines::Resume(Phase::FixedStep);
        Tweens::Advance(Phase::FixedStep);
        Time::_isFixedStep = false;
    }
}

void World::WakeAndEnable(std::vector<Ref<Component>>& components) {
    Sort(components, &Description::wakeOrder);
    for (Component& component : Living(components)) {
        if (component._isAwake || !component._object->_isActiveInScene) continue;
        component._isAwake = true;
        Guarded(component, &Component::OnWake);
    }
    for (Component& component : Living(components))
        if (component._isAwake) ApplyEnabled(component);
}

void World::ApplyEnabled(Component& component) {
    const bool isRunning = component._isEnabled && !component._isDying && component._object->_isActiveInScene;
    if (isRunning == component.IsRunning()) return;
    if (!isRunning) {
        component._turn = 0;
        return Guarded(component, &Component::OnDisable);
    }
    component._turn = ++_lastTurn;
    const Turn turn{&component, _lastTurn, component.Type().wakeOrder};
    if (component._hasFrame) _frameTurns.arriving.push_back(turn);
    if (component._hasFixedStep) _fixedTurns.arriving.push_back(turn);
    if (component._hasLateFrame) _lateTurns.arriving.push_back(turn);
    if (!component._isStarted) _toStart.emplace_back(component);
    Guarded(component, &Component::OnEnable);
}

void World::RunDueStarts() {
    while (!_toStart.empty()) {  // a start may make others that are due at once
        auto due = std::exchange(_toStart, {});
        std::erase(due, nullptr);
        Sort(due, &Description::startOrder);
        for (Component& component : Living(due)) {
            if (!component.IsRunning() || component._isStarted) continue;
            component._isStarted = true;
            Guarded(component, &Component::OnStart);
        }
    }
}

void World::RunStep(Turns& turns, Step step, bool Component::* hasStep) {
    auto& running = turns.running;
    const auto isInOrder = [](const Turn& a, const Turn& b) {
        return std::tie(a.order, a.number) < std::tie(b.order, b.number);
    };
    if (!turns.arriving.empty()) {  // whoever comes during this round has its first turn next time
        running.insert(running.end(), turns.arriving.begin(), turns.arriving.end());
        turns.arriving.clear();
        if (!std::ranges::is_sorted(running, isInOrder)) std::ranges::sort(running, isInOrder);
    }
    bool hasVoid = false;
    for (size_t i = 0; i < running.size(); ++i) {
        const auto [component, number, order] = running[i];
        if (component->_turn != number || !(component->*hasStep)) hasVoid = true;
        else if (component->_isStarted) Guarded(*component, step);
    }
    if (hasVoid)
        std::erase_if(running, [&](const Turn& turn) {
            return turn.component->_turn != turn.number || !(turn.component->*hasStep);
        });
}

void World::Guarded(Component& component, Step step) {
    try {
        (component.*step)();
    } catch (const std::exception& error) {
        Log::Error(component.Type().name, " on '", component.Object().name, "': ", error.what());
    }
}

void Destroy(SceneObject& object) {
    object._isDying = true;
    if (auto owned = object.Detach()) World::Current()._dying.push_back(std::move(owned));
}

void DestroyAfter(SceneObject& object, float gameSeconds) {
    Tween::Delay(object, gameSeconds, [&object] { Destroy(object); });
}

void Destroy(Component& component) {
    component._isDying = true;
    component.SetEnabled(false);
    auto& siblings = component.Object()._components;
    const auto found = std::ranges::find(siblings, &component, &std::unique_ptr<Component>::get);
    if (found == siblings.end()) return;
    World::Current()._dyingComponents.push_back(std::move(*found));
    siblings.erase(found);
}

void DestroyNow(SceneObject& object) {
    object._isDying = true;
    if (auto owned = object.Detach()) {
        World::Current().Finish(*owned);
        World::Current()._dead.push_back(std::move(owned));
    }
}

void World::Finish(SceneObject& object) {
    object._isEnding = true;
    object.ApplyActivity();
    for (bool isOver = false; !isOver;) {  // last steps may bring others in
        isOver = true;
        const auto all = object.GetAllInChildren<Component>(false);
        for (Component& component : Living(all)) isOver &= !Finish(component);
        for (size_t i = 0; i < _dyingComponents.size(); ++i)  // what was taken off it in this frame goes before it
            if (_dyingComponents[i]->_object->IsChildOf(object)) isOver &= !End(*_dyingComponents[i]);
    }
    object.EndLives();
}

bool World::End(Component& component) {
    const bool wasAwake = Finish(component);
    component.EndLife();
    return wasAwake;
}

bool World::Finish(Component& component) {
    if (!component._isAwake) return false;
    ApplyEnabled(component);  // in the middle of switching off its object, it may still run
    if (std::exchange(component._isAwake, false)) Guarded(component, &Component::OnDestroy);
    return true;
}

void World::DestroyDying() {
    // Last steps may destroy more.
    for (size_t objects = 0, components = 0; objects < _dying.size() || components < _dyingComponents.size();) {
        if (objects < _dying.size()) {
            Finish(*_dying[objects]);
            _dead.push_back(std::move(_dying[objects++]));
            continue;
        }
        End(*_dyingComponents[components++]);
    }
    _dying.clear();
    if (_dead.empty() && _dyingComponents.empty()) return;
    for (Turns* turns : {&_frameTurns, &_fixedTurns, &_lateTurns})
        for (auto* list : {&turns->running, &turns->arriving})
            std::erase_if(*list, [](const Turn& turn) { return turn.component->_turn != turn.number; });
    Routines::DropAbandoned();  // their locals may still look at their owners
    _dead.clear();
    _dyingComponents.clear();
}
