#pragma once

namespace Ostrel {

// What a page of the debugger holds, from top to bottom. Only developers read it, so nothing is translated.
class Screen {
public:
    struct Widget {
        enum class Kind { Heading, Value, Button, Input, Toggle };
        Kind kind;
        std::string label, value;  // of an input: its placeholder
        std::function<void(const std::string& typed)> action;
        bool isOn = false;
    };

    void Label(std::string text) { widgets.push_back({Widget::Kind::Heading, std::move(text)}); }
    void Label(std::string text, std::string value) {
        widgets.push_back({Widget::Kind::Value, std::move(text), std::move(value)});
    }
    void Button(std::string label, std::function<void()> callback) {
        widgets.push_back({Widget::Kind::Button, std::move(label), {}, [callback](const std::string&) { callback(); }});
    }
    void ButtonWithInput(std::string label, std::string placeholderText,
                         std::function<void(const std::string&)> callback) {
        widgets.push_back({Widget::Kind::Input, std::move(label), std::move(placeholderText), std::move(callback)});
    }
    void Toggle(std::string label, bool value, std::function<void(bool)> callback) {
        widgets.push_back(
            {Widget::Kind::Toggle, std::move(label), {}, [=](const std::string&) { callback(!value); }, value});
    }

    std::vector<Widget> widgets;
};

// One page of the debugger. It is set up anew whenever it is shown or one of its widgets was used.
class CustomDebugger {
public:
    virtual ~CustomDebugger() = default;
    virtual std::string GetTitle() const = 0;
    virtual void SetupScreen(Screen& screen) = 0;
};

}
