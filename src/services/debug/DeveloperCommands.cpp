#include "services/debug/DeveloperCommands.h"
#include "battle/campaign/LevelProgressManager.h"
#include "core/DeveloperCommand.h"
#include "core/SceneLoader.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "lobby/ui/ToastNotification.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"
#include "ui/Canvas.h"

void DeveloperCommands::Register() {
    DeveloperCommand::Register({
        {"", "DeleteData", [] { Instance().DeleteData(); }},
        {.group = "Chapter & Stage",
         .label = "SET Chapter & STAGE",
         .run = [] { Instance().SetChapterAndStage(); },
         .numbers = {{"Chapter", &ChapterIndex}, {"Stage", &Stage}}},
        {"UI", "SHOW ALL", [] { Instance().ShowUI(true); }},
        {"UI", "HIDE ALL", [] { Instance().ShowUI(false); }},
    });
}

// Neither the server's copies nor the documents in memory are touched.
void DeveloperCommands::DeleteData() {
    DataFolder::DeleteAll();
    Preferences::DeleteAll();
    Log::Info("<color=red>ALL PERSISTENT DATA DELETED</color>");
    ChapterIndex = Stage = 0;
    SetChapterAndStage();
}

static void ReloadScene() {
    if (SceneLoader* loader = SceneLoader::Instance()) loader->Initialize();
}

void DeveloperCommands::SetChapterAndStage() {
    Stage = std::max(Stage, 1);
    LevelProgressManager* progress = LevelProgressManager::Instance();
    if (!progress) return;
    constexpr int FarthestChapter = 50;  // the campaign repeats
    if (ChapterIndex < 0 || ChapterIndex > FarthestChapter) {
        if (auto* toasts = ToastNotificationManager::Instance())
            toasts->ShowToast(Text("There is no chapter ", ChapterIndex), 0.8f);
        return;
    }
    if (SettingMenu* menu = SettingMenu::Instance(); menu && menu->IsOpen()) menu->Hide();
    progress->DebugSet(ChapterIndex, Stage - 1);
    DeveloperCommand::OnWantsViewEvent.Raise();
    Tween::Delay(*this, 0.5f, ReloadScene).InRealTime();
}

void DeveloperCommands::ShowUI(bool isShown) {
    IsUIShown = isShown;
    OnShowUIEvent.Raise(isShown);
}

void MasterCanvasGroup::OnWake() {
    DeveloperCommands::Instance().OnShowUIEvent.Add<&MasterCanvasGroup::Show>(this);
    if (!DeveloperCommands::Instance().IsUIShown) Show(false);
}

void MasterCanvasGroup::Show(bool isShown) { GetOrAdd<CanvasGroup>().alpha = isShown ? 1 : 0; }
