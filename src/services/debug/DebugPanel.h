#pragma once
#include "scene/WiredEvent.h"
#include "services/sdk/CustomDebugger.h"

class InputField;
class Popup;

// The developers' overlay: one tab for each page, and a row for each of its widgets.
class DebugPanel : public Component {
public:
    static void Describe(Description& panel);
    void Show();
    void Hide();

private:
    void OnWake() override;
    void ShowPage();
    void OnUse(size_t row);

    Ref<Popup> _popup;
    Ref<class Tabs> _tabs;
    Ref<class Rows> _rows;
    Ref<class Label> _title;
    std::vector<std::unique_ptr<Ostrel::CustomDebugger>> _pages;
    Ostrel::Screen _screen;
};

// The only door to the developers' tools: five quick taps on a hidden spot, and the access code that the build was
// given (cmake -DACCESS_CODE=...). A developer's build needs no code; any other without one has no door. Whoever has
// come through may use the hotkeys as well.
class DebugPanelOppener : public Component {
public:
    static void Describe(Description& opener);
    void Guard(std::string password, bool isDeveloperBuild);
    void OnClick();
    void OnPasswordInput(std::string input);

    WiredEvent<> OnPanelOpen;

private:
    void OnWake() override;
    void OnFrame() override;

    Ref<SceneObject> _target;
    Ref<Popup> _fieldHolder;
    Ref<InputField> _passwordInputField;
    int _requiredClickCount = 5;
    float _resetTime = 1.5f;  // seconds between two taps at most
    std::string _password;
    bool _isPasswordInputComplete = false;
    int _clickCount = 0, _wrongCount = 0;
    double _lastClickTime = 0, _deafUntil = 0;
};
