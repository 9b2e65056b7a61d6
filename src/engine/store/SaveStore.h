#pragma once
#include "base/Description.h"

// Whatever has a description, by key: records, lists, numbers, dates. Each key has a file of its own, written at once.
class SaveStore {
public:
    static bool Exists(std::string_view key);
    static void Delete(std::string_view key);
    template <class T> static void Save(std::string_view key, const T& value) { Write(key, ToNode(value)); }
    template <class T> static T Load(std::string_view key, T otherwise = {}) {    // a broken one is set aside and counts as absent
        Mistakes mistakes;
        T value = otherwise;
        if (Node node; Read(key, node)) {
            Reading reading{.ignoresUnknown = true};
            ReadValue(value, node, reading);
        }
        if (mistakes.all.empty()) return value;
        SetAside(key, mistakes);
        return otherwise;
    }

private:
    static void Write(std::string_view key, const Node& value);
    static bool Read(std::string_view key, Node& value);
    static void SetAside(std::string_view key, const Mistakes& mistakes);
};
