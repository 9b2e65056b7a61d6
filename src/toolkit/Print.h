#pragma once
#include "base/Colour.h"
#include "scene/SceneObject.h"

// Log lines in colour, for those that shall be found at a glance. As a component it prints what an event hands it.
class Print : public Component {
public:
    static void Describe(Description& print) {
        print.Fields<&Print::color>();
        print.Operations<&Print::LogErrorFloat>();
    }
    void LogErrorFloat(float value) { Error(value, color); }

    template <class Message> static std::string Coloured(const Message& message, Colour colour) {
        return Text("<color=", colour.WithAlpha(1).ToText(), ">", message, "</color>");
    }
    template <class Message> static void Log(const Message& message, Colour colour = White) {
        ::Log::Info(Coloured(message, colour));
    }
    template <class Message> static void Warning(const Message& message, Colour colour = White) {
        ::Log::Warning(Coloured(message, colour));
    }
    template <class Message> static void Error(const Message& message, Colour colour = White) {
        ::Log::Error(Coloured(message, colour));
    }

    Colour color = White;
};
