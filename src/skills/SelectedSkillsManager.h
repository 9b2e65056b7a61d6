#pragma once
#include "skills/SkillRecords.h"
#include "toolkit/Singletons.h"

// How often a skill of the plain system was taken.
struct SelectedPersistentSkillInfos {
    static void Describe(Description& info);
    int skillId = 0;  // its UniqueKey
    int count = 0;
};

// Keeps the lasting skills of an unfinished run, and gives them back when the run is resumed. They are written together
// with the run, so a wave that is fought again has paid no card, and one that is behind the player has paid all.
class SelectedSkillsManager : public SingletonNonpersistent<SelectedSkillsManager> {
public:
    void StoreCurrentWaveSelectedSkillCount(const class SkillDataBase& skill);
    void StoreCurrentWaveSelectedSkillCount(const AilableSkill& option);
    void InIt();                     // the board of the run stands
    void StoreSelectedSkillCount();  // the run is being saved

private:
    void OnStart() override;
    void OnResumeChoice(bool isResumed);
    void AddPicks(int uniqueId, int count);
    void ActivatePreviousSelectedSkills();
    static void Resume(const SkillSelectionInfo& record);  // in force as often as it was taken, and counted
    void Load();
    void Save() const;
    void Forget();

    std::vector<int> _currentWaveSkillToSelectionCount;  // the plain system's picks, by their keys
    std::vector<AilableSkill> _currentWaveSkillToSelectionCountNew;
    std::vector<SelectedPersistentSkillInfos> _selectedSkillInfos;
    SkillRecords _selectedSkillInfosNew;
    bool _isResumeGame = false;
};
