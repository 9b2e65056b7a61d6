#include "skills/collection/ValueText.h"
#include "toolkit/Texts.h"

std::string FormattedWithValues(std::string_view text, const std::vector<float>& values) {
    assert(values.size() <= 3 && "a description has at most three values");
    const auto value = [&](size_t place) { return FormatNumber(values[place], "0.#"); };
    switch (values.size()) {
    case 0: return std::string(text);
    case 1: return Formatted(text, {value(0)});
    case 2: return Formatted(text, {value(0), value(1)});
    default: return Formatted(text, {value(0), value(1), value(2)});
    }
}

std::string TranslatedWithValues(std::string_view key, const std::vector<float>& values) {
    return FormattedWithValues(Translated(key), values);
}
