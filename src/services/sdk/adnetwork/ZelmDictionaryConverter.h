#pragma once
#include "base/Dictionary.h"
#include "services/sdk/Properties.h"

namespace Ostrel::Zelm::ZelmDictionaryConverter {

// A record in which each text has become what it reads as: yes or no, a whole number, any number, or itself.
inline Node ConvertValues(const Dictionary<std::string, std::string>& texts) {
    Node values{.kind = Node::Kind::Record};
    for (const auto& [key, text] : texts) {
        const std::string word = LowerCase(text);
        if (word == "true" || word == "false") SetProperty(values, key, word == "true");
        else if (int whole; ParseNumber(text, whole)) SetProperty(values, key, whole);
        else if (float number; ParseNumber(text, number) && std::isfinite(number)) SetProperty(values, key, number);
        else SetProperty(values, key, text);
    }
    return values;
}

}
