#pragma once
#include "combat/ContactGrid.h"
#include "combat/Movable.h"
#include "toolkit/Singletons.h"

// Moves all movers of the scene.
class MovableJobHandler : public SingletonNonpersistent<MovableJobHandler> {
public:
    static void Register(Movable& movable);
    static void Unregister(Movable& movable);

    bool isPaused = false;  // the whole battle rests

private:
    struct Step {
        Vector from, to;
        bool hasArrived;
    };
    struct Crowding {
        uint32_t step;
        float weight;
        bool isPushed;
    };
    void OnFrame() override;
    Step Walk(const Movable& movable) const;
    void Crowd(const Movable& movable);
    Vector Push(uint32_t number) const;
    void Apply(Movable& movable, Step step) const;

    std::vector<Ref<Movable>> _movables;
    std::vector<Step> _steps;
    ContactGrid _crowd;               // the room that each one needs
    std::vector<Crowding> _crowding;  // numbered like it
};
