#pragma once
#include "save/backend/ELoginType.h"
#include "save/screens/sample/ExampleSaveSystem.h"
#include "toolkit/Singletons.h"

class Button;
class Label;
class Popup;

// The sample scene's screens. They are for developers, and speak English only.

// Shows the backend's clock.
class DebugVisualizer : public Component {
public:
    static void Describe(Description& visualizer);

private:
    void OnFrame() override;
    Ref<Label> _timeDisplay;
};

// One line about an account.
class CloudItemVisual : public Component {
public:
    static void Describe(Description& visual);
    void Init(class Sprite* sprite, std::string text);

private:
    Ref<class Image> _img;
    Ref<Label> _text;
};

// What an account has saved, and the button that keeps it.
class CloudSaveAccountDisplay : public Component {
public:
    struct ItemData {
        Ref<class Sprite> Sprite;
        std::string Value;
    };
    using Items = std::vector<ItemData>;

    static void Describe(Description& display);
    void Init(Callback<> onButtonClicked, const Items& items);

private:
    void OnButtonClicked() { _onButtonClicked(); }
    Ref<class Rows> _visuals;
    Callback<> _onButtonClicked;
};

class CloudSaveAccountResolutionPopup : public Component {
public:
    static void Describe(Description& popup);
    void Show(const CloudSaveAccountDisplay::Items& currentAccountData,
              const CloudSaveAccountDisplay::Items& newAccountData, Callback<AccountMergeOption> onCloseCallback);

private:
    Ref<Popup> _popup;
    Ref<CloudSaveAccountDisplay> _currentAccountDisplay, _newAccountDisplay;
};

// The account: its id, and the ways in and out.
class CloudSettingsUI : public Component {
public:
    static void Describe(Description& settings);
    void Init();

private:
    void OnWake() override;
    void OnLoginButtonClicked(ELoginType loginType);
    Routine LogIn(ELoginType loginType);
    void AskToLogOut();
    Routine LogOut();
    void DeleteAccount();
    void CopyOstrelID();

    Ref<Label> _idText;
    Ref<SceneObject> _copiedText, _loginRoot, _loggedInRoot;
    std::vector<Ref<Button>> _loginButtons;  // in the order of ELoginType
    Ref<class EmailDialog> _email;
    Ref<class GenericPopup> _question;
    Tween _hideCopiedText;
};

// The two saved numbers, with buttons that change them.
class ConnectedScreen : public Component {
public:
    static void Describe(Description& screen);
    void Show();

private:
    void OnFrame() override;
    void RaiseLevel() { AddLevel(1); }
    void LowerLevel() { AddLevel(-1); }
    void RaiseSoft() { AddSoft(1); }
    void LowerSoft() { AddSoft(-1); }
    static void AddLevel(int amount);
    static void AddSoft(int amount);

    Ref<Label> _levelText, _softText, _loginText;
    Ref<CloudSettingsUI> _settingsUI;
};

// Its button starts the backend.
class NotConnectedScreen : public Component {
public:
    static void Describe(Description& screen);

private:
    void OnLoadClicked();
    void OnLoaded();

    Ref<SceneObject> _loadingText;  // shows for as long as that takes
    ExampleCloudDataConfig _config;
};

class ExampleMainCanvas : public SingletonNonpersistent<ExampleMainCanvas> {
public:
    static void Describe(Description& canvas);
    void ShowStartScreen();
    void ShowConnectedScreen();

    Ref<class CloudSaveAccountResolutionPopup> CloudSaveAccountResolutionPopup;

private:
    Ref<NotConnectedScreen> _notConnectedScreen;
    Ref<ConnectedScreen> _connectedScreen;
};
