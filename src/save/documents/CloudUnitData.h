#pragma once
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"

class UnitData;
enum class RarityType;

// What the player has of one kind of unit.
struct CloudUnitDataConfig {
    static void Describe(Description& unit);
    int Level = 0;
    bool Unlock = false;
    int CardNumber = 0;
};

struct UnitLevelChangeRecord {
    int OldLevel = 0, NewLevel = 0;
};

// The levels, cards and locks of all units, by their configuration ids. An id that no table knows changes nothing.
class CloudUnitData : public ServerBaseData {
public:
    static void Describe(Description& units);
    void UpdateLocalData();  // adds new units, and what an older version of the game kept elsewhere

    const CloudUnitDataConfig* GetUnitDataConfig(int configId) const { return CloudUnitDataConfigList.Find(configId); }
    void ChangeUnitCard(int configId, int amount);  // the first card of a locked mythic unit is spent to unlock it
    void UpgradeLevel(int configId);                // counts in the statistics, and the player learns from it
    void UnlockUnit(int configId);
    void UnlockUnitDataList(const std::vector<Ref<UnitData>>& units);
    static int GetPlayerLevelExpByUnitUpgrade(int unitLevel, RarityType rarity);  // for leaving that level

    // Once for a player of an older version, whose levels went higher: converts them, and his chapter.
    void CheckLevel();
    bool PopLevelChangeBoxIfNeeded() const { return !_levelChangeRecords.IsEmpty(); }
    const Dictionary<int, UnitLevelChangeRecord>& GetLevelChangeRecords() const { return _levelChangeRecords; }
    void RecordLevelChange(int unitConfigId, int oldLevel, int newLevel);
    void ClearLevelChangeRecords() { _levelChangeRecords.Clear(); }  // he has seen them

    Dictionary<int, CloudUnitDataConfig> CloudUnitDataConfigList;
    bool LevelChange = false;                               // CheckLevel has converted them
    int PreviousChapterIndex = 0, CurrentChapterIndex = 0;  // before and after a conversion since this start

private:
    void BringIntoRange() override;
    void InitHeroConfig();
    void TakeOldUnits();
    CloudUnitDataConfig* FindOrAdd(int configId, bool isUnlocked);
    bool HasUnitLevelOverMax() const;
    void ConvertLevels();

    Dictionary<int, UnitLevelChangeRecord> _levelChangeRecords;
};
