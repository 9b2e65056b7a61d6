#pragma once
#include "core/Singletons.h"
#include "skills/SkillRecords.h"

struct SuperChestConfig;
struct SuperChestSpawnConfig;

// The last chest of a run, for analytics.
struct SuperChestRecord {
    int WaveIndex = -1, ChestId = -1;  // -1: there was none
    std::vector<int> SkillIds;
};

// The great chest that some enemies leave behind. It grants its skills when its turn among the battle's popups has
// come; its dialog only shows them.
class SuperChestManager : public Singleton<SuperChestManager> {
public:
    void Reset();
    void CheckSpawnSuperChest(int enemyConfigId);  // one of that kind has died
    void Drop(const SuperChestConfig& chest);
    void StopDropping() { _isDropping = false; }  // for tests and tools that kill without a player

    static const SuperChestSpawnConfig* GetSuperChestSpawnConfig();   // of the current chapter
    static int GetChestConfigId(const SuperChestSpawnConfig& spawn);  // drawn by weight; -1: none
    void OpenChest(const SuperChestConfig& chest);

    // What the last chest granted: the ids in both systems, the cards in the weighted one.
    const std::vector<int>& GetChestSkill() const { return _skillList; }
    const std::vector<AilableSkill>& AvailableSkillForThisRun() const { return _availableSkillForThisRun; }
    SuperChestRecord GetSuperChestSpawnConfigList() const { return {_waveInfoIndex, _superChestConfigId, _skillList}; }

    Event<int> SpawnSuperChestEvent;  // the id of a chest that has been opened; whoever shows it releases the queue

private:
    std::vector<int> _skillList;
    std::vector<AilableSkill> _availableSkillForThisRun;
    int _superChestConfigId = -1, _waveInfoIndex = -1;
    bool _isDropping = true;
};
