#pragma once
#include "base/Date.h"
#include "services/sdk/Properties.h"
#include "store/Preferences.h"

// How the ad network's signals are written and kept.
namespace Ostrel::Zelm {

// What is absent or an empty text is left out; yes and no are 1 and 0.
template <class Value> void AddSignal(Node& signals, std::string key, const Value& value) {
    signals.kind = Node::Kind::Record;
    if constexpr (requires { value.has_value(); }) {
        if (value) AddSignal(signals, std::move(key), *value);
    } else if constexpr (std::same_as<Value, bool>) {
        SetProperty(signals, std::move(key), int{value});
    } else if constexpr (std::convertible_to<Value, std::string>) {
        if (const std::string text = value; !text.empty()) SetProperty(signals, std::move(key), text);
    } else {
        SetProperty(signals, std::move(key), value);
    }
}

inline std::string DateText(Date date) { return date.IsSet() ? date.Format("yyyy-MM-ddTHH:mm:ss.fffZ") : ""; }

// Empty when it is missing or can't be read.
template <class Value> Value ReadStored(std::string_view key) {
    Mistakes mistakes;
    Reading reading{.ignoresUnknown = true};
    Value value{};
    ReadValue(value, ParseJson(Preferences::GetText(key), key), reading);
    return mistakes.all.empty() ? value : Value{};
}

}
