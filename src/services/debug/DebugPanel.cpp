#include "services/debug/DebugPanel.h"
#include "AccessCode.h"
#include "app/Session.h"
#include "core/DeveloperCommand.h"
#include "input/Pointer.h"
#include "platform/Device.h"
#include "services/debug/DebugPages.h"
#include "services/sdk/adnetwork/ZelmDebuggerScreens.h"
#include "toolkit/screen/Rows.h"
#include "toolkit/screen/Tabs.h"
#include "ui/Widgets.h"

void DebugPanel::Describe(Description& panel) {
    panel.Required<&DebugPanel::_popup, &DebugPanel::_tabs, &DebugPanel::_rows, &DebugPanel::_title>();
    panel.Operations<&DebugPanel::Show, &DebugPanel::ShowPage>();
}

void DebugPanel::OnWake() {
    _pages.push_back(std::make_unique<CommandsPage>());
    _pages.push_back(std::make_unique<OstrelCustomDebugger>());
    _pages.push_back(std::make_unique<Ostrel::Zelm::ZelmDebuggerScreen>());
    _pages.push_back(std::make_unique<Ostrel::Zelm::ZelmContextSDKDebuggerScreen>());
    DeveloperCommand::OnWantsViewEvent.Add<&DebugPanel::Hide>(this);
}

void DebugPanel::Show() {
    if (Session::IsLoading()) return;  // there are no documents yet, or no scene
    _popup->Show();
    ShowPage();
}

void DebugPanel::Hide() {
    if (_popup->Object().IsActive()) _popup->Hide();
}

void DebugPanel::ShowPage() {
    using Kind = Ostrel::Screen::Widget::Kind;
    Ostrel::CustomDebugger& page = *_pages.at(static_cast<size_t>(_tabs->Selected()));
    _screen = {};
    page.SetupScreen(_screen);
    _title->text = page.GetTitle();
    _rows->Resize(_screen.widgets.size());
    for (size_t index = 0; const auto& [kind, label, value, action, isOn] : _screen.widgets) {
        const SceneObject& row = _rows->At(index);
        Label& text = *row.FindChild("Text")->Get<Label>();
        Button& button = *row.FindChild("Use")->Get<Button>();
        InputField& input = *row.FindChild("Input")->Get<InputField>();
        text.Object().SetActive(!action);
        text.text = AsTyped(kind == Kind::Value ? Text(label, ": ", value) : label);
        text.style.face = kind == Kind::Value ? TextStyle::Face::Sentence : TextStyle::Face::Title;
        button.Object().SetActive(static_cast<bool>(action));
        button.label->text = kind == Kind::Toggle ? Text(label, isOn ? ": on" : ": off") : label;
        button.OnClickEvent.RemoveAll();
        button.OnClickEvent.Add<&DebugPanel::OnUse>(this, index++);
        input.Object().SetActive(kind == Kind::Input);
        input.SetValue(value);
    }
}

void DebugPanel::OnUse(size_t row) {
    _screen.widgets.at(row).action(_rows->At(row).FindChild("Input")->Get<InputField>()->Value());
    ShowPage();
}

void DebugPanelOppener::Describe(Description& opener) {
    opener.Required<&DebugPanelOppener::_target, &DebugPanelOppener::_fieldHolder,
                    &DebugPanelOppener::_passwordInputField>();
    opener.Fields<&DebugPanelOppener::_requiredClickCount, &DebugPanelOppener::_resetTime,
                  &DebugPanelOppener::OnPanelOpen>();
    opener.Operations<&DebugPanelOppener::OnClick, &DebugPanelOppener::OnPasswordInput>();
}

void DebugPanelOppener::OnWake() { Guard(AccessCode, Device::IsDeveloperBuild()); }

void DebugPanelOppener::Guard(std::string password, bool isDeveloperBuild) {
    _password = std::move(password);
    _isPasswordInputComplete = isDeveloperBuild;
    _target->SetActive(isDeveloperBuild || !_password.empty());
}

void DebugPanelOppener::OnClick() {
    const double pause = Time::Game() - std::exchange(_lastClickTime, Time::Game());
    _clickCount = pause > _resetTime ? 1 : _clickCount + 1;
    if (_clickCount < _requiredClickCount) return;
    _clickCount = 0;
    if (_isPasswordInputComplete) return OnPanelOpen.Raise();
    _fieldHolder->Show();
    _passwordInputField->Select();
}

// Each wrong code doubles the pause in which even the right one is not heard.
void DebugPanelOppener::OnPasswordInput(std::string input) {
    _passwordInputField->SetValue("");
    if (_password.empty() || Time::Real() < _deafUntil) return;
    if (input != _password) {
        _deafUntil = Time::Real() + std::exp2(_wrongCount++);
        return;
    }
    _isPasswordInputComplete = true;
    _fieldHolder->Hide();
    OnPanelOpen.Raise();
}

void DebugPanelOppener::OnFrame() {
    if (!_isPasswordInputComplete || InputField::IsAnySelected()) return;
    for (char letter = 'a'; letter <= 'z'; ++letter) {
        if (!Keyboard::WentDown(Keyboard::WithControl + letter) || Session::IsLoading()) continue;
        for (const DeveloperCommand& command : DeveloperCommand::All())
            if (command.hotkey == letter) command.run();
    }
}
