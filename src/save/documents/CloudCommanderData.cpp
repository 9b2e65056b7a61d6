#include "save/documents/CloudCommanderData.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "rewards/ExperienceOrbManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"

namespace {
constexpr const char* commanderSaveDataKey = "CommanderSaveDataKey";
constexpr int mergedLevel = -1;  // of an old entry that has been merged into its heir

struct ReplacedId {
    int old, current;
};
constexpr ReplacedId replacedIds[]{{323011394, 1493733939}, {1032006095, -1264289112}, {1404767778, -1016541305}};
}

void CloudCommanderDataConfig::Describe(Description& record) {
    record.FieldNamed<&CloudCommanderDataConfig::Level>("cmd_d_lv");
    record.FieldNamed<&CloudCommanderDataConfig::CardNumber>("cmd_d_cn");
    record.FieldNamed<&CloudCommanderDataConfig::IsUnlock>("cmd_d_lc");
}

void CommanderSaveInfo::Describe(Description& entry) {
    entry.Fields<&CommanderSaveInfo::commanderId, &CommanderSaveInfo::levelNo, &CommanderSaveInfo::isSelected,
                 &CommanderSaveInfo::isUnlock, &CommanderSaveInfo::selfCardCount>();
}

void CloudCommanderData::Describe(Description& commanders) {
    commanders.FieldNamed<&CloudCommanderData::CommanderList>("cmd_d");
}

void CloudCommanderData::BringIntoRange() {
    for (auto& [id, commander] : CommanderList) {
        commander.Level = std::max(commander.Level, 1);
        commander.CardNumber = std::max(commander.CardNumber, 0);
    }
}

void CloudCommanderData::UpdateLocalData() {
    InitCommanderTable();
    if (NakamaManager::IsLoggedIn() || !SaveStore::Exists(commanderSaveDataKey)) return;

    std::vector<CommanderSaveInfo> entries;
    for (const auto& entry : SaveStore::Load<std::vector<std::optional<CommanderSaveInfo>>>(commanderSaveDataKey))
        if (entry) entries.push_back(*entry);
    for (const CommanderSaveInfo& entry : entries) {
        const int uniqueId = UpdateCommanderId(entry.commanderId);
        if (const CommanderSaveInfo* merged = GetCommanderOldSaveInfo(entries, uniqueId)) TakeOver(*merged, uniqueId);
    }
    BringIntoRange();
    if (!entries.empty()) NakamaManager::SaveNow(*this);
    SaveStore::Delete(commanderSaveDataKey);
}

// By the chapter, also where levels bring them: a player from before there were levels has earned his commanders.
void CloudCommanderData::InitCommanderTable() {
    const auto* table = ConfigManager::GetConfig<CommanderConfigTable>();
    if (!table) return;
    const int chapter = NakamaManager::GetData<CloudChapterData>().ChapterIndex;
    for (const CommanderConfig& row : table->Rows()) {
        if (CommanderList.Has(row.Id)) continue;
        const bool isEarned = row.UnlockGemCost == 0 && row.UnlockChapter <= chapter;
        CommanderList[row.Id] = {.Level = row.StartingLevel, .IsUnlock = isEarned};
        Save();  // or the next start would take him for such a player
    }
}

bool CloudCommanderData::IsUnlockConditionMet(const CommanderConfig& row) {
    if (ExperienceOrbManager::CheckExperienceOrbOpen())
        return row.UnlockLevel <= NakamaManager::GetData<CloudPlayerLevelData>().Level;
    return row.UnlockChapter <= NakamaManager::GetData<CloudChapterData>().ChapterIndex;
}

int CloudCommanderData::UpdateCommanderId(int commanderId) {
    for (const ReplacedId& ids : replacedIds)
        if (ids.old == commanderId) return ids.current;
    return commanderId;
}

CommanderSaveInfo* CloudCommanderData::GetCommanderOldSaveInfo(std::vector<CommanderSaveInfo>& commanderSaveInfos,
                                                               int commanderId) {
    const auto entryOf = [&](int id) {
        const auto found = std::ranges::find(commanderSaveInfos, id, &CommanderSaveInfo::commanderId);
        return found == commanderSaveInfos.end() ? nullptr : &*found;
    };
    const auto* replaced = std::ranges::find(replacedIds, commanderId, &ReplacedId::current);
    CommanderSaveInfo* heir = entryOf(commanderId);
    CommanderSaveInfo* old = replaced == std::end(replacedIds) ? nullptr : entryOf(replaced->old);
    if (!heir || !old) return heir ? heir : old;
    if (old->isUnlock && old->levelNo == mergedLevel) return heir;

    CountUp(heir->selfCardCount, std::max(0, old->selfCardCount));
    old->selfCardCount = 0;
    if (!old->isUnlock) return heir;
    heir->levelNo = std::max(heir->levelNo, old->levelNo);
    heir->isUnlock = true;
    *old = {.commanderId = old->commanderId, .levelNo = mergedLevel};
    return heir;
}

void CloudCommanderData::TakeOver(const CommanderSaveInfo& entry, int uniqueId) {
    const auto* table = ConfigManager::GetConfig<CommanderConfigTable>();
    if (!table) return;
    const auto row = std::ranges::find(table->Rows(), uniqueId, &CommanderConfig::UniqueId);
    if (row == table->Rows().end()) return;
    CommanderList[row->Id] = {.Level = entry.levelNo, .CardNumber = entry.selfCardCount, .IsUnlock = entry.isUnlock};
    if (!entry.isSelected) return;
    auto& selection = NakamaManager::GetData<CloudCommanderSelectedData>();
    selection.SelectedCommander = row->Id;
    NakamaManager::SaveNow(selection);
}

bool CloudCommanderData::HasRecord(int commanderId) const {
    if (CommanderList.Has(commanderId)) return true;
    Log::Error("COMMANDER NOT FOUND");
    return false;
}

CloudCommanderDataConfig CloudCommanderData::GetCommanderSaveInfo(int commanderId) const {
    return HasRecord(commanderId) ? *CommanderList.Find(commanderId) : CloudCommanderDataConfig{};
}

void CloudCommanderData::OnCommanderUpgrade(int commanderId) {
    if (!HasRecord(commanderId)) return;
    CountUp(CommanderList[commanderId].Level);
    Save();
}

void CloudCommanderData::CommanderCardChange(int commanderId, int amount) {
    if (!HasRecord(commanderId)) return;
    CountUp(CommanderList[commanderId].CardNumber, amount);
    Save();
}

void CloudCommanderData::CommanderUnlock(int commanderId) {
    if (!HasRecord(commanderId) || CommanderList[commanderId].IsUnlock) return;
    CommanderList[commanderId].IsUnlock = true;
    Save();
}

void CloudCommanderSelectedData::Describe(Description& selection) {
    selection.FieldNamed<&CloudCommanderSelectedData::SelectedCommander>("cmd_s");
}

void CloudCommanderSelectedData::CommanderSelect(int commanderId) {
    SelectedCommander = commanderId;
    Save();
}
