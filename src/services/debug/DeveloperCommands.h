#pragma once
#include "config/RewardCells.h"
#include "core/Singletons.h"
#include "skills/SkillRecords.h"

// What developers and testers can do to the running game. Each command goes through its feature's own operations, and
// does nothing where that feature isn't there. Nothing they grant reaches analytics.
class DeveloperCommands : public Singleton<DeveloperCommands> {
public:
    struct Command {
        std::string group, label;
        std::function<void()> run;
        char hotkey = 0;  // with Control
    };
    std::vector<Command> All();

    void GodMode();
    void DeleteData();
    void WinBattle();
    void LooseBattle();
    void WinWave();
    void SetChapterAndStage();
    void GMChooseSkillBySkillDataConfigId();
    void AddPlayerLevelExp();
    void ShowUI(bool isShown);
    static void AddResources(ResourceType resourceType, int amount);
    static AilableSkill BuildGMSkill(const struct SkillDataConfig& row, SkillQualityEnum quality);

    int ChapterIndex = 0, Stage = 1;  // the stage counts from 1
    int gmSkillDataConfigId = 0, gmPlayerLevelExp = 100;
    SkillQualityEnum gmSkillQuality = SkillQualityEnum::Common;
    bool IsUIShown = true;
    Event<> OnWantsViewEvent;  // what a command did is to be seen behind the panel
    Event<bool> OnShowUIEvent;

private:
    void ShowSkillChose();
    void SetGameSpeed(float speed);
    bool _isGodModeActive = false;
};

// On a canvas that goes when a developer hides the interface, for pictures of the bare game.
class MasterCanvasGroup : public Component {
    void OnWake() override;
    void Show(bool isShown);
};
