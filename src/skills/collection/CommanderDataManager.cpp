#include "skills/collection/CommanderDataManager.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "rewards/ResourceManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudCommanderData.h"

static CloudCommanderData& CommanderRecords() { return NakamaManager::GetData<CloudCommanderData>(); }
static CloudCommanderSelectedData& CommanderSelection() { return NakamaManager::GetData<CloudCommanderSelectedData>(); }

const std::vector<Ref<CommanderData>>& CommanderDataManager::CommanderDataList() {
    return CommanderSystem::CommanderConfig::Instance().CommanderDataList;
}

CommanderData* CommanderDataManager::GetFirstCommanderData() {
    return CommanderDataList().empty() ? nullptr : CommanderDataList().front().Get();
}

CommanderData* CommanderDataManager::GetCommnaderDataByConfigId(int configId) {
    for (CommanderData& commander : Living(CommanderDataList()))
        if (commander.CommanderConfigId == configId) return &commander;
    return nullptr;
}

CommanderData* CommanderDataManager::GetSelectedCommanderData() {
    return GetCommnaderDataByConfigId(CommanderSelection().GetSelelctedCommander());
}

bool CommanderDataManager::IsCommanderSelected(int commanderId) {
    return CommanderSelection().GetSelelctedCommander() == commanderId;
}

bool CommanderDataManager::IsCommanderUnlock(int commanderConfigId) {
    return CommanderRecords().GetCommanderSaveInfo(commanderConfigId).IsUnlock;
}

bool CommanderDataManager::IsUnlockConditionMet(int commanderId) {
    const CommanderConfig* row = ConfigManager::FindRow<CommanderConfigTable>(commanderId);
    return row && CloudCommanderData::IsUnlockConditionMet(*row);
}

int CommanderDataManager::GetCommanderUnlockCount(const std::vector<Ref<CommanderData>>& commanderDataList) {
    int count = 0;
    for (const CommanderData& commander : Living(commanderDataList))
        count += IsCommanderUnlock(commander.CommanderConfigId);
    return count;
}

int CommanderDataManager::GetCommanderLevel(int commanderId) {
    const CloudCommanderDataConfig record = CommanderRecords().GetCommanderSaveInfo(commanderId);
    return record.IsUnlock ? record.Level : 1;
}

int CommanderDataManager::GetCommanderCardAmount(int commanderId) {
    return CommanderRecords().GetCommanderSaveInfo(commanderId).CardNumber;
}

bool CommanderDataManager::IsUpgradeAvailable(const CommanderData& commander) {
    const auto cost = commander.NextUpgradeCost();
    return cost && GetCommanderCardAmount(commander.CommanderConfigId) >= cost->Cards &&
           ResourceManager::GetRemainingAmount(commander.UpgradeResourceType) >= cost->Price;
}

void CommanderDataManager::OnCommanderUnlock(int commanderId) {
    const bool wasUnlocked = IsCommanderUnlock(commanderId);
    CommanderRecords().CommanderUnlock(commanderId);
    if (!GetSelectedCommanderData()) OnCommanderSelect(commanderId);
    if (!wasUnlocked) CommanderUnlockEvent.Raise();
}

void CommanderDataManager::OnCommanderSelect(int commanderId) {
    CommanderSelection().CommanderSelect(commanderId);
    OnCommanderSelectedEvent.Raise();
}

bool CommanderDataManager::TryUpgrade(const CommanderData& commander) {
    const int id = commander.CommanderConfigId;
    if (!IsCommanderUnlock(id) || !IsUpgradeAvailable(commander)) return false;
    const CommanderUpgradeCost cost = *commander.NextUpgradeCost();
    ChangeCommanderCard(id, -cost.Cards);
    ResourceManager::Instance()->SubtractResource(commander.UpgradeResourceType, cost.Price,
                                                  Transaction::PlacementType::commander_upgrade);
    OnCommanderUpgrade(id);
    return true;
}

void CommanderDataManager::OnCommanderUpgrade(int commanderId) {
    CommanderRecords().OnCommanderUpgrade(commanderId);
    OnCommanderUpgradeEvent.Raise();
}

void CommanderDataManager::ChangeCommanderCard(int commanderId, int amount) {
    CommanderRecords().CommanderCardChange(commanderId, amount);
    OnCommanderCardChangeEvent.Raise();
}

void CommanderDataManager::UpdateStats() {
    for (CommanderData& commander : Living(CommanderDataList())) commander.UpdateStat();
}
