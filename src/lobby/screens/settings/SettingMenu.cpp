#include "lobby/screens/settings/SettingMenu.h"
#include "battle/GameManager.h"
#include "config/MasterConfig.h"
#include "lobby/SettingManager.h"
#include "lobby/screens/settings/SettingLanguageMenu.h"
#include "lobby/ui/ToastNotification.h"
#include "platform/Device.h"
#include "rewards/ExperienceOrbManager.h"
#include "save/backend/NakamaManager.h"
#include "skills/views/SkillInfoInSetting.h"
#include "toolkit/Texts.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"

void SettingMenu::Describe(Description& menu) {
    using Self = SettingMenu;
    menu.Required<&Self::_popup, &Self::_quitPrompt, &Self::_quitText, &Self::_panelRoot, &Self::_titleText,
                  &Self::versionText, &Self::UserIdText, &Self::SignInRoot, &Self::SkillRoot, &Self::_runButtons,
                  &Self::languageButton, &Self::discordButton, &Self::privacyPolicy, &Self::yourDataButton,
                  &Self::settingLanguageMenu, &Self::_skillPopup, &Self::SkillInfoShow>();
    menu.Fields<&Self::_communityLink, &Self::_privacyLink>();
    menu.Operations<&Self::Show, &Self::Hide, &Self::OnClickShowQuitConfirmation, &Self::OnClickQuitNo,
                    &Self::OnClickQuitYes, &Self::OnClickLanguage, &Self::OnClickDiscord, &Self::OnClickPrivacyPolicy,
                    &Self::OnClickYourData, &Self::CopyUserId, &Self::HideSkillInfo>();
}

void SettingMenu::OnStart() {
    versionText->text = Translated("Settings.Version", {Device::Version()});
    GameManager* battle = GameManager::Instance();
    if (!battle) return;
    SetupForGameplay();
    SkillRoot->OnSkillTapEvent.Add<&SettingMenu::ShowSkillInfo>(this);
    OnClickRetreatEvent.Add<&GameManager::OnRetreat>(battle);
}

void SettingMenu::SetupForLobby() { _isGamePlay = false; }
void SettingMenu::SetupForGameplay() { _isGamePlay = true; }

// A new player's first battle comes before any lobby, so there it offers most of what the lobby's menu does.
void SettingMenu::ShowForm() {
    const bool isRunOnly = _isGamePlay && MasterConfig::CurrentPosition().ChapterIndex != 0;
    _titleText->text = _isGamePlay ? Translated("Pause.Title") : Translated("Settings.Title");
    _runButtons->SetActive(_isGamePlay);
    SkillRoot->Object().SetActive(isRunOnly);
    if (isRunOnly) SkillRoot->UpdateShow();
    SignInRoot->SetActive(!isRunOnly);
    languageButton->SetActive(!isRunOnly);
    yourDataButton->SetActive(!isRunOnly);
    discordButton->SetActive(!isRunOnly && !_communityLink.empty());
    privacyPolicy->SetActive(!_isGamePlay && !_privacyLink.empty());
    languageButton->Parent()->SetActive(!isRunOnly);
}

void SettingMenu::UpdateUserId() { UserIdText->text = Translated("Settings.UserId", {NakamaManager::OstrelID()}); }

void SettingMenu::Show() {
    if (isActive) return Hide();
    isActive = true;
    _pause.Begin();
    ShowForm();
    UpdateUserId();
    _panelRoot->SetActive(true);
    _popup->Show();
    OnMenuShowEvent.Raise(true);
    RebuildLayout(*_panelRoot);
    StudioHelper::GamePauseButtonClicked(true);
}

void SettingMenu::Hide() {
    if (!std::exchange(isActive, false)) return;
    _pause.End();
    if (const SettingManager* settings = SettingManager::Instance()) settings->SaveData();
    _popup->Hide();
    _quitPrompt->Hide();
    _skillPopup->Hide();
    OnMenuShowEvent.Raise(false);
    StudioHelper::GamePauseButtonClicked(false);
}

void SettingMenu::OnClickShowQuitConfirmation() {
    const bool hasOrbs = ExperienceOrbManager::Instance().GetExperienceOrbCount() > 0;
    _quitText->text = Translated(hasOrbs ? "Pause.KeepsOrbs" : "Pause.Text");
    _panelRoot->SetActive(false);
    _quitPrompt->Show();
}

void SettingMenu::OnClickQuitNo() {
    _quitPrompt->Hide();
    _panelRoot->SetActive(true);
}

void SettingMenu::OnClickQuitYes() {
    Hide();
    OnClickRetreatEvent.Raise();
}

void SettingMenu::ShowSkillInfo(const SkillLook& skill) {
    _panelRoot->SetActive(false);
    _skillPopup->Show();
    SkillInfoShow->Show(skill);
}

void SettingMenu::HideSkillInfo() {
    _skillPopup->Hide();
    _panelRoot->SetActive(true);
}

void SettingMenu::OnClickLanguage() { settingLanguageMenu->Show(); }

void SettingMenu::OnClickDiscord() {
    Device::OpenLink(_communityLink);
    OnClickDiscordEvent.Raise();
}

void SettingMenu::OnClickPrivacyPolicy() { Device::OpenLink(_privacyLink); }

void SettingMenu::OnClickYourData() { StudioHelper::OnClickYourData.Raise(); }

void SettingMenu::CopyUserId() {
    Device::Copy(NakamaManager::OstrelID());
    if (auto* toasts = ToastNotificationManager::Instance()) toasts->ShowToast(Translated("CopySuccessful"), 2);
}

void SettingsButton::Describe(Description& button) { button.Operations<&SettingsButton::OnClickSettingsButton>(); }

void SettingsButton::OnClickSettingsButton() {
    if (SettingMenu* menu = SettingMenu::Instance()) menu->Show();
}
