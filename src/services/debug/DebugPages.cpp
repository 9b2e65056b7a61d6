#include "services/debug/DebugPages.h"
#include "battle/campaign/APSManager.h"
#include "config/MasterConfig.h"
#include "offline/OfflineSystemManager.h"
#include "services/debug/DeveloperCommands.h"
#include "toolkit/studio/StudioHelper.h"

// What is no whole number is ignored.
static void AddNumberInput(Ostrel::Screen& screen, const char* label, int shown, std::function<void(int)> take) {
    screen.ButtonWithInput(label, Text(shown), [take](const std::string& typed) {
        if (int number; ParseNumber(typed, number)) take(number);
    });
}

static void AddNumberField(Ostrel::Screen& screen, const char* label, int& field) {
    AddNumberInput(screen, label, field, [&field](int number) { field = number; });
}

static void AddSkipSwitch(Ostrel::Screen& screen, const char* label) {
    screen.Toggle(label, StudioHelper::ShouldSkipRV, [](bool skips) { StudioHelper::ShouldSkipRV = skips; });
}

static void AddFieldsOf(Ostrel::Screen& screen, std::string_view group) {
    DeveloperCommands& commands = DeveloperCommands::Instance();
    if (group == "Chapter & Stage") {
        AddNumberField(screen, "Chapter", commands.ChapterIndex);
        AddNumberField(screen, "Stage", commands.Stage);
    } else if (group == "Skill") {
        AddNumberField(screen, "SkillDataConfigId", commands.gmSkillDataConfigId);
        AddNumberInput(screen, "Quality", static_cast<int>(commands.gmSkillQuality), [&commands](int quality) {
            commands.gmSkillQuality = static_cast<SkillQualityEnum>(std::clamp(quality, 0, 4));
        });
    } else if (group == "PlayerLevel") {
        AddNumberField(screen, "Add Exp Amount", commands.gmPlayerLevelExp);
    }
}

static void AddAttempts(Ostrel::Screen& screen) {
    APSManager* attempts = APSManager::Instance();
    if (!attempts) return;
    attempts->CalculateCurrentPower();
    screen.Label("APS");
    screen.Label("Current Power", Text(attempts->CurrentPower));
    screen.Label("Required Power", Text(attempts->RequiredPower()));
    screen.Label("Target APS", Text(attempts->CalculateAPS()));
    screen.Label("Current Attempt Count", Text(attempts->FailCount + 1));
}

void CommandsPage::SetupScreen(Ostrel::Screen& screen) {
    AddSkipSwitch(screen, "Skip Ads");
    std::string group;
    for (const auto& command : DeveloperCommands::Instance().All()) {
        if (std::exchange(group, command.group) != command.group) {
            screen.Label(group);
            AddFieldsOf(screen, group);
        }
        screen.Button(command.label, command.run);
    }
    AddAttempts(screen);
}

void OstrelCustomDebugger::SetupScreen(Ostrel::Screen& screen) {
    DeveloperCommands& commands = DeveloperCommands::Instance();
    const auto goTo = [&commands](int chapter, int stageIndex) {
        commands.ChapterIndex = chapter;
        commands.Stage = std::min(stageIndex, 1000) + 1;
        commands.SetChapterAndStage();
    };
    screen.Button("Delete All Data", [&commands] { commands.DeleteData(); });
    screen.Button("Win Battle", [&commands] { commands.WinBattle(); });
    screen.Button("Fail Battle", [&commands] { commands.LooseBattle(); });
    screen.Button("Get 1000 Gold Coin", [] { DeveloperCommands::AddResources(ResourceType::Coin_Gold, 1000); });
    screen.Button("Get 1000 Gem", [] { DeveloperCommands::AddResources(ResourceType::Gem_Purple, 1000); });
    screen.Button("Get 100 Ingame Coin ", [] { DeveloperCommands::AddResources(ResourceType::InGameCurrency, 100); });
    screen.Button("Show UI", [&commands] { commands.ShowUI(true); });
    screen.Button("Hide UI", [&commands] { commands.ShowUI(false); });
    AddSkipSwitch(screen, "Toggle Skip RV");
    AddNumberInput(screen, "Set Level", 0, [goTo](int chapter) { goTo(chapter, 0); });
    AddNumberInput(screen, "Set Stage", 0,
                   [goTo](int stage) { goTo(MasterConfig::CurrentPosition().ChapterIndex, stage); });
    AddNumberInput(screen, "Add Time", 0, [](int seconds) { OfflineSystemManager::Instance().GMAddTimes += seconds; });
}
