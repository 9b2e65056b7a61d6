#include "services/debug/DebugPages.h"
#include "battle/CoinManager.h"
#include "battle/campaign/APSManager.h"
#include "config/MasterConfig.h"
#include "core/DeveloperCommand.h"
#include "offline/OfflineSystemManager.h"
#include "services/debug/DeveloperCommands.h"
#include "toolkit/studio/StudioHelper.h"

// What is no whole number is ignored.
static void AddNumberInput(Ostrel::Screen& screen, const std::string& label, int shown, std::function<void(int)> take) {
    screen.ButtonWithInput(label, Text(shown), [take](const std::string& typed) {
        if (int number; ParseNumber(typed, number)) take(number);
    });
}

static void AddNumberField(Ostrel::Screen& screen, const std::string& label, int& field) {
    AddNumberInput(screen, label, field, [&field](int number) { field = number; });
}

static void AddSkipSwitch(Ostrel::Screen& screen, const char* label) {
    screen.Toggle(label, StudioHelper::ShouldSkipRV, [](bool skips) { StudioHelper::ShouldSkipRV = skips; });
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
    for (const DeveloperCommand& command : DeveloperCommand::All()) {
        if (std::exchange(group, command.group) != command.group) screen.Label(group);
        for (const auto& [label, value] : command.numbers) AddNumberField(screen, label, *value);
        screen.Button(command.label, command.run);
    }
    AddAttempts(screen);
}

void OstrelCustomDebugger::SetupScreen(Ostrel::Screen& screen) {
    const auto goTo = [](int chapter, int stageIndex) {
        DeveloperCommands::ChapterIndex = chapter;
        DeveloperCommands::Stage = std::min(stageIndex, 1000) + 1;
        DeveloperCommands::Instance().SetChapterAndStage();
    };
    const auto add = [&screen](const char* shown, const char* label) {
        screen.Button(shown, [label] { DeveloperCommand::Run(label); });
    };
    add("Delete All Data", "DeleteData");
    add("Win Battle", "Win Battle");
    add("Fail Battle", "Lose Battle");
    add("Get 1000 Gold Coin", "+1000 GOLD");
    add("Get 1000 Gem", "+1000 GEM");
    screen.Button("Get 100 Ingame Coin ", [] {
        if (CoinManager* coins = CoinManager::Instance()) coins->AddCoin(100);
    });
    add("Show UI", "SHOW ALL");
    add("Hide UI", "HIDE ALL");
    AddSkipSwitch(screen, "Toggle Skip RV");
    AddNumberInput(screen, "Set Level", 0, [goTo](int chapter) { goTo(chapter, 0); });
    AddNumberInput(screen, "Set Stage", 0,
                   [goTo](int stage) { goTo(MasterConfig::CurrentPosition().ChapterIndex, stage); });
    AddNumberInput(screen, "Add Time", 0, [](int seconds) { OfflineSystemManager::Instance().GMAddTimes += seconds; });
}
