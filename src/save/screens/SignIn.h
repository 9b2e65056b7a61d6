#pragma once
#include "save/backend/ELoginType.h"
#include "toolkit/Callback.h"
#include "toolkit/Singletons.h"

class Button;
class InputField;
class Label;
class Popup;
class Signal;

// Of buttons in the order of ELoginType, shows those that can work here. Answers whether there is one.
bool ShowOfferedProviders(const std::vector<Ref<Button>>& loginButtons);

struct GenericPopupConfig {
    std::string title, message;
    Callback<> confirmCallback, cancelCallback;
};

// Asks before something is done that can't be undone.
class GenericPopup : public Component {
public:
    static void Describe(Description& popup);
    void Show(GenericPopupConfig config);

private:
    void Confirm();
    void Cancel();

    Ref<Popup> _popup;
    Ref<Label> _title, _message;
    GenericPopupConfig _config;
};

// Collects an address and a password. The password is forgotten as soon as it is handed on.
class EmailDialog : public Component {
public:
    static void Describe(Description& dialog);
    void Show(Callback<> onSubmit);  // the backend has the two by then
    void ShowRefusal();

private:
    void OnDisable() override;
    void OnAddressDone(std::string);
    void OnPasswordDone(std::string) { Submit(); }
    void Submit();
    void Complain(std::string text);

    Ref<Popup> _popup;
    Ref<InputField> _address, _password;
    Ref<Label> _complaint;
    Ref<Signal> _errorSound;
    int _shortestPassword = 8;
    Callback<> _onSubmit;
};

// Takes the player through signing in, signing out and deleting his account. The screen is covered while the server
// is asked.
class AccountDialogs : public SingletonNonpersistent<AccountDialogs> {
public:
    static void Describe(Description& dialogs);
    void OnLoginButtonClicked(ELoginType type);
    Routine LogOut();
    void AskToDelete();

private:
    Routine LogIn(ELoginType type);
    Routine Delete();

    Ref<EmailDialog> _email;
    Ref<GenericPopup> _question;
};

// The account's part of the settings: a button for each provider that this device has, or the ways out of an account.
// Without a server it is empty.
class SignInButtons : public Component {
public:
    static void Describe(Description& buttons);

private:
    void OnWake() override;
    void OnEnable() override;
    void OnLoginButtonClicked(ELoginType type) { AccountDialogs::Instance()->OnLoginButtonClicked(type); }
    void OnSignOut() { AccountDialogs::Instance()->LogOut(); }
    void OnDelete() { AccountDialogs::Instance()->AskToDelete(); }

    std::vector<Ref<Button>> _loginButtons;  // in the order of ELoginType
    Ref<SceneObject> _loginRoot, _loggedInRoot;
};
