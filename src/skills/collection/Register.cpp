#include "skills/collection/CommanderDataManager.h"

static Sprite* TokenOfCommander(int id) {
    const CommanderData* commander = CommanderDataManager::GetCommnaderDataByConfigId(id);
    return commander ? commander->NewToken.Get() : nullptr;
}

void RegisterCommanderCollection() {
    Content::Register<CommanderData>();
    Content::Register<CommanderDataManager>();
    Content::Register<CommanderSystem::CommanderConfig>();
    RewardItemBase::CommanderIcon = TokenOfCommander;
}
