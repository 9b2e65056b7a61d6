#pragma once
#include "base/Description.h"

// A name that a file gives to something else: a text, a table's row, a picture. The content check listens to all of
// them while it reads, and asks once everything is there.
struct Mention {
    Node name;              // as it stands in the file, with its line
    std::string_view kind;  // "text"
    bool (*isThere)(const std::string& name);

    static inline std::vector<Mention>* heard = nullptr;  // the game keeps none
    static void Tell(const Node& name, std::string_view kind, bool (*isThere)(const std::string& name)) {
        if (heard) heard->push_back({name, kind, isThere});
    }
};

// Names a text that players read.
struct TextName : std::string {
    using std::string::operator=;
    static constexpr std::string_view Kind = "text";
    static bool IsThere(const std::string& name) { return isKnown(name); }
    static inline bool (*isKnown)(const std::string& name) = nullptr;  // set by the content check
};
inline void ReadValue(TextName& name, const Node& node, Reading& reading) {
    ReadValue(static_cast<std::string&>(name), node, reading);
    if (!name.empty()) Mention::Tell(node, TextName::Kind, TextName::IsThere);
}
