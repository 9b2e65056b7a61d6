#include "lobby/screens/SettingMenu.h"
#include "assets/Template.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"
#include "ui/Widgets.h"

void SettingMenu::Describe(Description& menu) {
    menu.Fields<&SettingMenu::_popup>();
    menu.Operations<&SettingMenu::Show, &SettingMenu::Hide, &SettingMenu::OnClickQuitYes>();
}

void SettingMenu::OnStart() {
    GameManager* battle = GameManager::Instance();
    if (!battle) return;
    SetupForGameplay();
    OnClickRetreatEvent.Add<&GameManager::OnRetreat>(battle);
}

static void Pause(bool isPaused) {
    if (TimeManager* time = TimeManager::Instance()) time->SetGamePauseState(isPaused);
}

void SettingMenu::Show() {
    _popup->Show();
    Pause(true);
}

void SettingMenu::Hide() {
    _popup->Hide();
    Pause(false);
}

void SettingMenu::OnClickQuitYes() {
    Hide();
    OnClickRetreatEvent.Raise();
}
