#pragma once
#include "core/Singletons.h"

// The event of a player's first seven days. It doesn't take place yet.
class NewbieSevenDayManager : public Singleton<NewbieSevenDayManager> {
public:
    void Init() {}
    void UpdateOnEnterOrWin() {}
};
