#include "skills/collection/ValueText.h"
#include "toolkit/Texts.h"

std::string TranslatedWithValues(std::string_view key, const std::vector<float>& values) {
    assert(values.size() <= 3 && "a description has at most three values");
    const auto value = [&](size_t place) { return FormatNumber(values[place], "0.#"); };
    switch (values.size()) {
    case 0: return Translated(key);
    case 1: return Translated(key, {value(0)});
    case 2: return Translated(key, {value(0), value(1)});
    default: return Translated(key, {value(0), value(1), value(2)});
    }
}
