#include "save/screens/SignIn.h"
#include "battle/TimeManager.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "lobby/ui/ToastNotification.h"
#include "save/backend/NakamaManager.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/CommonStuffs.h"

constexpr float AccountToastSeconds = 2.5f;

bool ShowOfferedProviders(const std::vector<Ref<Button>>& loginButtons) {
    const std::vector<ELoginType> offered = NakamaManager::Instance()->GetSupportedPlatformLoginTypes();
    for (size_t i = 0; i < loginButtons.size(); ++i)
        loginButtons[i]->Object().SetActive(std::ranges::count(offered, static_cast<ELoginType>(i)) > 0);
    return !offered.empty();
}

void GenericPopup::Describe(Description& popup) {
    popup.Required<&GenericPopup::_popup, &GenericPopup::_title, &GenericPopup::_message>();
    popup.Operations<&GenericPopup::Confirm, &GenericPopup::Cancel>();
}

void GenericPopup::Show(GenericPopupConfig config) {
    _config = std::move(config);
    _title->text = _config.title;
    _message->text = _config.message;
    _popup->Show();
}

void GenericPopup::Confirm() {
    _popup->Hide();
    _config.confirmCallback();
}

void GenericPopup::Cancel() {
    _popup->Hide();
    _config.cancelCallback();
}

void EmailDialog::Describe(Description& dialog) {
    using Self = EmailDialog;
    dialog.Required<&Self::_popup, &Self::_address, &Self::_password, &Self::_complaint, &Self::_errorSound>();
    dialog.Fields<&Self::_shortestPassword>();
    dialog.Operations<&Self::OnAddressDone, &Self::OnPasswordDone, &Self::Submit>();
}

void EmailDialog::Show(Callback<> onSubmit) {
    _onSubmit = std::move(onSubmit);
    _complaint->Object().SetActive(false);
    _popup->Show();
    _address->Select();
}

void EmailDialog::OnDisable() { _password->SetValue(""); }

void EmailDialog::OnAddressDone(std::string) {
    AfterReal(0, [this] { _password->Select(); });  // once the key is up that ended the address
}

void EmailDialog::Submit() {
    std::string address = _address->Value();
    std::erase(address, ' ');
    const size_t at = address.find('@');
    if (at == std::string::npos || at == 0 || at + 1 == address.size())
        return Complain(Translated("Account.NoAddress"));
    if (std::ssize(_password->Value()) < _shortestPassword)
        return Complain(Translated("Account.ShortPassword", {_shortestPassword}));

    NakamaManager::Instance()->SetEmailCredentials(address, _password->Value());
    _password->SetValue("");
    _popup->Hide();
    _onSubmit();
}

void EmailDialog::ShowRefusal() {
    _popup->Show();
    Complain(Translated("Account.Refused"));
}

void EmailDialog::Complain(std::string text) {
    _complaint->text = std::move(text);
    _complaint->Object().SetActive(true);
    Emit(_errorSound);
}

static void Cover(bool isCovered) { CommonStuffs::Instance()->ShowProcessingOverlay(isCovered); }
static void Tell(std::string text) {
    ToastNotificationManager::Instance()->ShowToast(std::move(text), AccountToastSeconds);
}

void AccountDialogs::Describe(Description& dialogs) {
    dialogs.Required<&AccountDialogs::_email, &AccountDialogs::_question>();
}

void AccountDialogs::OnLoginButtonClicked(ELoginType type) {
    if (NakamaManager::IsLoggedIn() || !CommonStuffs::Instance()->CheckInternet()) return;
    if (type == ELoginType::Email) _email->Show({this, [this] { LogIn(ELoginType::Email); }});
    else LogIn(type);
}

Routine AccountDialogs::LogIn(ELoginType type) {
    BattlePause pause;  // the settings end theirs when they hide for a choice of accounts
    pause.Begin();
    Cover(true);
    const Task<bool> login = NakamaManager::Instance()->LogIn(type);
    co_await Until([login] { return !login.IsRunning(); });
    Cover(false);
    if (login.Answer() && *login.Answer()) {
        if (SettingMenu* menu = SettingMenu::Instance()) menu->Hide();
        Tell(Translated("Account.SignedIn"));
    } else if (type == ELoginType::Email) {
        _email->ShowRefusal();
        co_await Until([this] { return !_email->Object().IsActive(); });  // he may try again
    } else {
        Tell(Translated("Account.NotSignedIn"));
    }
}

Routine AccountDialogs::LogOut() {
    Cover(true);
    const bool isOut = co_await NakamaManager::Instance()->LogOut();
    Cover(false);
    if (isOut) co_return;
    _question->Show({Translated("Account.SignOut"),
                     Translated("Account.Unsent"),
                     {this, [] { NakamaManager::Instance()->LogOutAndLoseUnsent(); }}});
}

void AccountDialogs::AskToDelete() {
    if (!CommonStuffs::Instance()->CheckInternet()) return;
    _question->Show({Translated("Account.Delete"), Translated("Account.DeleteText"), {this, [this] { Delete(); }}});
}

Routine AccountDialogs::Delete() {
    const auto fail = [](auto...) { Tell(Translated("Account.NotDeleted")); };
    Cover(true);
    co_await NakamaManager::Instance()->DeleteAccountAndRestart({this, fail}, {this, fail});
    Cover(false);
}

void SignInButtons::Describe(Description& buttons) {
    buttons.Required<&SignInButtons::_loginButtons, &SignInButtons::_loginRoot, &SignInButtons::_loggedInRoot>();
    buttons.Operations<&SignInButtons::OnSignOut, &SignInButtons::OnDelete>();
}

void SignInButtons::OnWake() {
    for (size_t i = 0; i < _loginButtons.size(); ++i)
        _loginButtons[i]->OnClickEvent.Add<&SignInButtons::OnLoginButtonClicked>(this, static_cast<ELoginType>(i));
}

void SignInButtons::OnEnable() {
    _loginRoot->SetActive(ShowOfferedProviders(_loginButtons) && !NakamaManager::IsLoggedIn());
    _loggedInRoot->SetActive(NakamaManager::IsLoggedIn());
}
