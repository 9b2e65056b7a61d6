#pragma once
#include "base/Colour.h"
#include "base/Log.h"

// Log lines in colour, for those that shall be found at a glance.
namespace Print {
template <class Message>
std::string Coloured(const Message& message, Colour colour) {
    return Text("<color=", colour.WithAlpha(1).ToText(), ">", message, "</color>");
}

template <class Message> void Log(const Message& message, Colour colour = White) {
    ::Log::Info(Coloured(message, colour));
}
template <class Message> void Warning(const Message& message, Colour colour = White) {
    ::Log::Warning(Coloured(message, colour));
}
template <class Message> void Error(const Message& message, Colour colour = White) {
    ::Log::Error(Coloured(message, colour));
}
}
