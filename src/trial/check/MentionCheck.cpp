#include "trial/check/MentionCheck.h"
#include "assets/Content.h"
#include <set>

static std::set<std::string> ReadTextKeys() {
    std::set<std::string> keys;
    for (const std::string& path : Content::List("texts/en")) {
        std::string csv;
        Content::ReadFile(path + ".csv", csv);
        for (const Node& row : ParseCsv(csv, path + ".csv").items)
            if (!row.items.empty()) keys.insert(LowerCase(row.items[0].text));
    }
    return keys;
}

void MentionCheck::Report() const {
    static std::set<std::string> texts;
    texts = ReadTextKeys();
    TextName::isKnown = [](const std::string& name) { return texts.contains(LowerCase(name)); };
    for (const auto& [name, kind, isThere] : _heard)
        if (!isThere(name.text)) Mistake(name, Text("there is no ", kind, " '", name.text, "'"));
}
