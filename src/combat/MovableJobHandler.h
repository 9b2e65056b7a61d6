#pragma once
#include "combat/ContactGrid.h"
#include "combat/Movable.h"
#include "toolkit/Singletons.h"

// Moves all movers of the scene.
class MovableJobHandler : public SingletonNonpersistent<MovableJobHandler> {
public:
    static void Register(Movable& movable);
    static void Unregister(Movable& movable);

    bool isPaused = false;    // the whole battle rests

private:
    struct Step {
        Vector from, to;
        bool hasArrived;
    };
    void OnFrame() override;
    void FillCrowd();
    Step Walk(const Movable& movable) const;
    Vector Push(const Movable& movable, Vector place) const;
    void Apply(Movable& movable, const Step& step) const;

    std::vector<Ref<Movable>> _movables;
    std::vector<Step> _steps;
    ContactGrid _crowd;                    // the room that each one needs
    std::vector<const Movable*> _owners;   // of the outlines in it
};
