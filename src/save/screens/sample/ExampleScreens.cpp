#include "save/screens/sample/ExampleScreens.h"
#include "api/ApiResponseException.h"
#include "platform/Device.h"
#include "render/Sprite.h"
#include "save/backend/NakamaManager.h"
#include "save/backend/TrustedTime.h"
#include "save/screens/SignIn.h"
#include "toolkit/Counters.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

using Rampwell::NakamaExample::ExampleSaveSystem;

constexpr float CopiedSeconds = 2;

void DebugVisualizer::Describe(Description& visualizer) { visualizer.Required<&DebugVisualizer::_timeDisplay>(); }

void DebugVisualizer::OnFrame() {
    _timeDisplay->text = TrustedTime::ToString(TrustedTime::Timestamp(), "yyyy-MM-dd HH:mm:ss");
}

void CloudItemVisual::Describe(Description& visual) {
    visual.Required<&CloudItemVisual::_img, &CloudItemVisual::_text>();
}

void CloudItemVisual::Init(Sprite* sprite, std::string text) {
    _img->sprite = sprite;
    _img->Object().SetActive(sprite);
    _text->text = std::move(text);
}

void CloudSaveAccountDisplay::Describe(Description& display) {
    display.Required<&CloudSaveAccountDisplay::_visuals>();
    display.Operations<&CloudSaveAccountDisplay::OnButtonClicked>();
}

void CloudSaveAccountDisplay::Init(Callback<> onButtonClicked, const Items& items) {
    _onButtonClicked = std::move(onButtonClicked);
    _visuals->Show<CloudItemVisual>(
        items, [](CloudItemVisual& visual, const ItemData& item) { visual.Init(item.Sprite, item.Value); });
}

void CloudSaveAccountResolutionPopup::Describe(Description& popup) {
    using Self = CloudSaveAccountResolutionPopup;
    popup.Required<&Self::_popup, &Self::_currentAccountDisplay, &Self::_newAccountDisplay>();
}

void CloudSaveAccountResolutionPopup::Show(const CloudSaveAccountDisplay::Items& currentAccountData,
                                           const CloudSaveAccountDisplay::Items& newAccountData,
                                           Callback<AccountMergeOption> onCloseCallback) {
    const auto answer = [&](AccountMergeOption option) {
        return Callback<>(this, [this, option, onCloseCallback] {
            onCloseCallback(option);
            _popup->Hide();
        });
    };
    _popup->Show();
    _currentAccountDisplay->Init(answer(AccountMergeOption::KeepCurrent), currentAccountData);
    _newAccountDisplay->Init(answer(AccountMergeOption::KeepOther), newAccountData);
}

void CloudSettingsUI::Describe(Description& settings) {
    using Self = CloudSettingsUI;
    settings.Required<&Self::_idText, &Self::_copiedText, &Self::_loginRoot, &Self::_loggedInRoot, &Self::_loginButtons,
                      &Self::_email, &Self::_question>();
    settings.Operations<&Self::AskToLogOut, &Self::DeleteAccount, &Self::CopyOstrelID>();
}

void CloudSettingsUI::OnWake() {
    for (size_t i = 0; i < _loginButtons.size(); ++i)
        _loginButtons[i]->OnClickEvent.Add<&CloudSettingsUI::OnLoginButtonClicked>(this, static_cast<ELoginType>(i));
}

void CloudSettingsUI::Init() {
    _copiedText->SetActive(false);
    _idText->text = Text("User ID : ", NakamaManager::Instance()->UserId());
    _loginRoot->SetActive(!NakamaManager::IsLoggedIn());
    _loggedInRoot->SetActive(NakamaManager::IsLoggedIn());
    ShowOfferedProviders(_loginButtons);
}

void CloudSettingsUI::OnLoginButtonClicked(ELoginType loginType) {
    if (NakamaManager::IsLoggedIn()) return;
    if (loginType == ELoginType::Email) _email->Show({this, [this] { LogIn(ELoginType::Email); }});
    else LogIn(loginType);
}

Routine CloudSettingsUI::LogIn(ELoginType loginType) {
    if (co_await NakamaManager::Instance()->LogIn(loginType)) Init();
}

void CloudSettingsUI::AskToLogOut() {
    _question->Show({"Log Out", "Are you sure you want to log out?", {this, [this] { LogOut(); }}});
}

Routine CloudSettingsUI::LogOut() {
    if (co_await NakamaManager::Instance()->LogOut()) co_return;
    _question->Show(
        {"Log Out", Translated("Account.Unsent"), {this, [] { NakamaManager::Instance()->LogOutAndLoseUnsent(); }}});
}

static void DeleteAndReport(Tracked* owner) {
    const auto refused = [](int status, const std::string& message) {
        Log::Error("Failed account deletion with code \"", Nakama::HttpStatusName(status), "\" (\"", message, "\")");
    };
    const auto failed = [](const std::string& message) { Log::Error("Failed account deletion ", message, "\")"); };
    NakamaManager::Instance()->DeleteAccountAndRestart({owner, refused}, {owner, failed});
}

void CloudSettingsUI::DeleteAccount() {
    _question->Show(
        {Translated("Account.Delete"), Translated("Account.DeleteText"), {this, [this] { DeleteAndReport(this); }}});
}

void CloudSettingsUI::CopyOstrelID() {
    Device::Copy(NakamaManager::Instance()->UserId());
    _hideCopiedText.Kill();
    _copiedText->SetActive(true);
    _hideCopiedText = After(CopiedSeconds, [this] { _copiedText->SetActive(false); });
}

void ConnectedScreen::Describe(Description& screen) {
    using Self = ConnectedScreen;
    screen.Required<&Self::_levelText, &Self::_softText, &Self::_loginText, &Self::_settingsUI>();
    screen.Operations<&Self::RaiseLevel, &Self::LowerLevel, &Self::RaiseSoft, &Self::LowerSoft>();
}

void ConnectedScreen::Show() {
    Object().SetActive(true);
    _settingsUI->Init();
}

void ConnectedScreen::OnFrame() {
    _loginText->text = NakamaManager::IsLoggedIn() ? "Logged in" : "Not logged in";
    _levelText->text = Text("Level ", ExampleSaveSystem::GetCurrentLevel());
    _softText->text = Text("Soft ", ExampleSaveSystem::GetCurrentSoft());
}

void ConnectedScreen::AddLevel(int amount) {
    ExampleSaveSystem::SetCurrentLevel(std::max(0, SaturatedSum(ExampleSaveSystem::GetCurrentLevel(), amount)));
}

void ConnectedScreen::AddSoft(int amount) {
    ExampleSaveSystem::SetCurrentSoft(std::max(0, SaturatedSum(ExampleSaveSystem::GetCurrentSoft(), amount)));
}

void NotConnectedScreen::Describe(Description& screen) {
    screen.Required<&NotConnectedScreen::_loadingText>();
    screen.Operations<&NotConnectedScreen::OnLoadClicked>();
}

void NotConnectedScreen::OnLoadClicked() {
    if (_loadingText->IsActive()) return;
    _loadingText->SetActive(true);
    NakamaManager::Instance()->StartServer(_config, {this, [this] { OnLoaded(); }});
}

void NotConnectedScreen::OnLoaded() {
    _loadingText->SetActive(false);
    ExampleMainCanvas::Instance()->ShowConnectedScreen();
}

void ExampleMainCanvas::Describe(Description& canvas) {
    using Self = ExampleMainCanvas;
    canvas.Required<&Self::_notConnectedScreen, &Self::_connectedScreen, &Self::CloudSaveAccountResolutionPopup>();
}

void ExampleMainCanvas::ShowStartScreen() {
    _connectedScreen->Object().SetActive(false);
    _notConnectedScreen->Object().SetActive(true);
}

void ExampleMainCanvas::ShowConnectedScreen() {
    _notConnectedScreen->Object().SetActive(false);
    _connectedScreen->Show();
}
