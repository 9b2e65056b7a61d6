#pragma once
#include "scene/SceneObject.h"
#include "scene/Time.h"

// Everything that lives at the moment, and the frame loop that moves it. The game has one, each test its own.
class World {
public:
    World();
    ~World();  // tells everyone to quit, then destroys everything

    static World& Current() { return *_current; }
    static bool IsPlaying() { return _current && !_current->_isClosing; }
    SceneObject& Root() { return _root; }

    void Frame(float realSeconds);
    void Run(float seconds, float frameSeconds = 0.01f);  // as many frames as that takes

    // Once, when this world or the next has ended and all its objects are gone; what came last goes first.
    static void AtEnd(void (*release)());

private:
    friend class Component;
    friend class SceneObject;
    friend void Destroy(SceneObject&);
    friend void Destroy(Component&);
    friend void DestroyNow(SceneObject&);

    struct Turn {
        Component* component;
        uint32_t number;  // of the time it was enabled; an older one is void
        int order;
    };
    struct Turns {
        std::vector<Turn> running;   // by wake order, then as they were enabled
        std::vector<Turn> arriving;  // since the last round
    };
    using Step = void (Component::*)();

    void WakeAndEnable(std::vector<Ref<Component>>& components);
    void ApplyEnabled(Component& component);
    void RunDueStarts();
    void RunFixedSteps();
    void RunStep(Turns& turns, Step step, bool Component::* hasStep);
    void Finish(SceneObject& object);
    bool Finish(Component& component);  // false when it is over already, or never woke
    bool End(Component& component);     // also its life
    void DestroyDying();
    static void Guarded(Component& component, Step step);

    static inline World* _current = nullptr;
    SceneObject _root;
    Turns _frameTurns, _fixedTurns, _lateTurns;
    std::vector<Ref<Component>> _toStart;
    std::vector<std::unique_ptr<SceneObject>> _dying, _dead;
    std::vector<std::unique_ptr<Component>> _dyingComponents;
    uint32_t _lastTurn = 0;
    bool _isClosing = false;
    double _fixedTime = 0;  // game time up to which the fixed steps have come
};

// The first active one in the world, or none. Services that are asked for again and again remember the answer.
template <class T> T* Find() { return World::Current().Root().GetInChildren<T>(); }
