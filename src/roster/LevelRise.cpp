#include "roster/LevelRise.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "config/tables/ProgressTables.h"
#include "config/tables/UnitTables.h"
#include "rewards/RewardManager.h"
#include "roster/PlayerLevelManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "skills/collection/CommanderDataManager.h"

template <class Table>
static std::vector<int> OpenedBy(int level) {
    std::vector<int> ids;
    for (const auto& row : ConfigManager::GetConfig<Table>()->Rows())
        if (row.UnlockLevel == level) ids.push_back(row.Id);
    return ids;
}

std::vector<int> LevelRise::FeaturesOf(int level) { return OpenedBy<FunctionUnlockConfigTable>(level); }
std::vector<int> LevelRise::CommandersOf(int level) { return OpenedBy<CommanderConfigTable>(level); }

LevelRise LevelRise::Take() {
    LevelRise rise;
    rise.from = PlayerLevelManager::GetCurrentLevel();
    rise.to = rise.from;
    while (NakamaManager::GetData<CloudPlayerLevelData>().LevelUp()) {
        const int level = ++rise.to;
        for (const int id : FeaturesOf(level)) rise.features.push_back(id);
        for (const int id : CommandersOf(level))
            if (PlayerLevelManager::IsPlayerLevelOpen() && !CommanderDataManager::IsCommanderUnlock(id))
                rise.commanders.push_back(id);
        const int boxId = ConfigManager::FindRow<PlayerLevelConfigTable>(level)->RewardBoxId;
        if (const BoxConfig* box = ConfigManager::FindRow<BoxConfigTable>(boxId))
            rise.rewards.MergeDict(RewardManager::GetRewardBoxDicts(*box));
    }
    std::ranges::sort(rise.commanders);
    RewardManager::DistributeReward(rise.rewards, Transaction::PlacementType::none);
    return rise;
}
