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

void TimePattern::Describe(Description& pattern) { pattern.Fields<&TimePattern::from, &TimePattern::text>(); }

std::string WrittenTime(double seconds, const std::vector<TimePattern>& patterns) {
    const int whole = std::max(ToInt(seconds), 0), hours = whole / 3600;
    const int parts[] = {hours / 24, hours % 24, whole / 60 % 60, whole % 60, hours};
    const auto fitting = std::ranges::find_if(patterns, [whole](const auto& pattern) { return whole >= pattern.from; });
    if (fitting == patterns.end()) return {};
    std::string text = fitting->text;
    for (size_t start, end; (end = text.find(']', start = text.find('['))) != std::string::npos;) {
        const size_t part = static_cast<size_t>(text[text.find('{', start) + 1] - '0');
        const bool isLeftOut = part < std::size(parts) && parts[part] == 0;
        text.replace(start, end + 1 - start, isLeftOut ? "" : text.substr(start + 1, end - start - 1));
    }
    return FormattedTime(text, {parts[0], parts[1], parts[2], parts[3], parts[4]});
}
