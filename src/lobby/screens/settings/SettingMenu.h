#pragma once
#include "battle/TimeManager.h"

class Popup;

// The menu over the lobby or a battle, which stands still meanwhile: sounds, language, account, and the way out of a
// run.
class SettingMenu : public Component {
public:
    static void Describe(Description& menu);
    static SettingMenu* Instance() { return _instance; }

    void SetupForLobby();
    void SetupForGameplay();
    void Show();  // closes it when it is open
    void Hide();
    bool IsOpen() const { return isActive; }

    void OnClickShowQuitConfirmation();
    void OnClickQuitNo();
    void OnClickQuitYes();
    void OnClickLanguage();
    void OnClickDiscord();
    void OnClickPrivacyPolicy();
    void OnClickYourData();
    void CopyUserId();
    void ShowSkillInfo(const struct SkillLook& skill);  // in place of the main page
    void HideSkillInfo();

    Event<bool> OnMenuShowEvent;
    Event<> OnClickRetreatEvent;  // the player gives the run up
    Event<> OnClickDiscordEvent;

private:
    void OnWake() override { _instance = this; }
    void OnStart() override;
    void ShowForm();
    void UpdateUserId();

    static inline Ref<SettingMenu> _instance;
    Ref<Popup> _popup, _quitPrompt, _skillPopup;
    Ref<SceneObject> _panelRoot;
    Ref<class Label> _titleText, versionText, UserIdText, _quitText;
    Ref<SceneObject> SignInRoot, _runButtons;
    Ref<class SkillInfoInSetting> SkillRoot;
    Ref<class SkillFace> SkillInfoShow;
    Ref<SceneObject> languageButton, discordButton, privacyPolicy, yourDataButton;
    Ref<class SettingLanguageMenu> settingLanguageMenu;
    std::string _communityLink, _privacyLink;  // an empty one hides its button
    bool isActive = false, _isGamePlay = false;
    BattlePause _pause;
};

// Opens the settings of its scene.
class SettingsButton : public Component {
public:
    static void Describe(Description& button);
    void OnClickSettingsButton();
};
