#pragma once
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"

// What the player has of one commander.
struct CloudCommanderDataConfig {
    static void Describe(Description& record);
    int Level = 1;
    int CardNumber = 0;  // whoever spends them looks first: nothing keeps it from falling below 0
    bool IsUnlock = false;
};

// A commander as an older version of the game kept him.
struct CommanderSaveInfo {
    static void Describe(Description& entry);
    int commanderId = 0;  // the UniqueId of his row
    int levelNo = 0;
    bool isSelected = false, isUnlock = false;
    int selfCardCount = 0;
};

// The player's commanders, by the ids of their rows.
class CloudCommanderData : public ServerBaseData {
public:
    static void Describe(Description& commanders);
    void UpdateLocalData();     // adds new commanders, and takes over what an older version kept elsewhere
    void InitCommanderTable();  // a record for every row that has none

    static int UpdateCommanderId(int commanderId);  // three unique ids were replaced: the one of today
    // The entry of that unique id, into which that of the id it replaced is merged.
    static CommanderSaveInfo* GetCommanderOldSaveInfo(std::vector<CommanderSaveInfo>& commanderSaveInfos,
                                                      int commanderId);
    // By the player's level while experience orbs are open, else by his chapter.
    static bool IsUnlockConditionMet(const struct CommanderConfig& row);

    // A commander without a record is reported; he counts as locked, and nothing of him changes.
    CloudCommanderDataConfig GetCommanderSaveInfo(int commanderId) const;
    void OnCommanderUpgrade(int commanderId);
    void CommanderCardChange(int commanderId, int amount);
    void CommanderUnlock(int commanderId);

    Dictionary<int, CloudCommanderDataConfig> CommanderList;

private:
    void BringIntoRange() override;
    void TakeOver(const CommanderSaveInfo& entry, int uniqueId);
    bool HasRecord(int commanderId) const;
};

// The commander whom the player takes into battle.
class CloudCommanderSelectedData : public ServerBaseData {
public:
    static void Describe(Description& selection);
    void CommanderSelect(int commanderId);
    int GetSelelctedCommander() const { return SelectedCommander; }

    int SelectedCommander = 0;  // 0: none yet
};
