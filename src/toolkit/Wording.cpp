#include "toolkit/Wording.h"
#include "toolkit/Texts.h"

static char32_t CapitalOf(char32_t letter) {
    if ((letter >= U'à' && letter <= U'þ' && letter != U'÷') || (letter >= U'а' && letter <= U'я'))
        return letter - 0x20;
    if (letter == U'œ') return U'Œ';
    return letter == U'ё' ? U'Ё' : letter;
}

std::string InCapitals(std::string_view text) {
    std::string capitals = UpperCase(std::string(text));
    while (!text.empty()) {
        const size_t at = capitals.size() - text.size();
        const char32_t letter = TakeCharacter(text), capital = CapitalOf(letter);
        if (capital == letter) continue;
        capitals[at] = static_cast<char>(0xC0 | capital >> 6);  // both take two bytes
        capitals[at + 1] = static_cast<char>(0x80 | (capital & 0x3F));
    }
    return capitals;
}

static std::string TimeUnit(char letter) {
    const std::string written(1, letter), unit = LowerCase(written);
    if (unit.find_first_of("dhms") != 0) return written;
    const std::string translation = Translated(Text("Time.Unit.", unit));
    return translation.empty() || translation == unit ? written : translation;
}

std::string FormattedTime(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
    std::string translated;
    for (size_t at = 0; at < pattern.size(); ++at) {
        if (at > 0 && pattern[at - 1] == '}') translated += TimeUnit(pattern[at]);
        else translated += pattern[at];
    }
    return Formatted(translated, arguments);
}
