#pragma once
#include "combat/Movable.h"
#include "toolkit/Singletons.h"

// Moves all movers of the scene.
class MovableJobHandler : public SingletonNonpersistent<MovableJobHandler> {
public:
    static void Register(Movable& movable);
    static void Unregister(Movable& movable);

    bool isPaused = false;    // the whole battle rests

private:
    void OnFrame() override;
    std::vector<Ref<Movable>> _movables;
};
