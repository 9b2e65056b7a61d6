#include "skills/collection/CommanderSet.h"
#include "config/MasterConfig.h"

namespace CommanderSystem {

void CommanderConfig::Describe(Description& set) {
    set.name = "CommanderSet";  // in files, where the short name is the table's
    set.Fields<&CommanderConfig::commanderTabUnlockChapter, &CommanderConfig::OnBoardingEnabled,
               &CommanderConfig::CommanderDataList, &CommanderConfig::UnlockByChapter>();
}

CommanderConfig& CommanderConfig::Instance() {
    static CommanderConfig nobody;
    auto* named = dynamic_cast<CommanderConfig*>(MasterConfig::Instance().CommanderConfig.Get());
    return named ? *named : nobody;
}

}
