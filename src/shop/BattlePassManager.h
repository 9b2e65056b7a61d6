#pragma once
#include "core/Singletons.h"

// The seasonal battle pass. There is none yet.
class BattlePassManager : public Singleton<BattlePassManager> {
public:
    void Init() {}
    void UpdateData() {}  // another season may have begun
    void AddExpByWinGame() {}
};
