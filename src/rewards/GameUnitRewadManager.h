#pragma once
#include "core/Singletons.h"

// Unit cards that a run's end gives. There are none yet.
class GameUnitRewadManager : public Singleton<GameUnitRewadManager> {
public:
    void Init() {}
};
