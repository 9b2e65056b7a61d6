#pragma once
#include "skills/collection/CommanderData.h"

namespace CommanderSystem {

// All commanders there are. The row of the same short name says when one is unlocked and what his levels cost.
class CommanderConfig : public Asset {
public:
    static void Describe(Description& set);
    static CommanderConfig& Instance();  // the one that the master configuration names

    int commanderTabUnlockChapter = 0;  // from this chapter index on the lobby and the shop offer commanders
    bool OnBoardingEnabled = false;     // a battle explains the commander's button, once
    std::vector<Ref<CommanderData>> CommanderDataList;  // as the lobby shows them; the first one has the id 1
    bool UnlockByChapter = false;                       // a remote value that nothing goes by
};

}
