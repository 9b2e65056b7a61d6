#include "base/Numbers.h"
#include <algorithm>
#include <cmath>
#include <limits>

double RoundHalfEven(double value) { return std::nearbyint(value); }
double RoundHalfAway(double value) { return std::round(value); }

int ToInt(double value) {
    using Limits = std::numeric_limits<int>;
    return std::isnan(value) ? 0 : static_cast<int>(std::clamp<double>(value, Limits::min(), Limits::max()));
}

bool IsNearly(float a, float b) {
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

namespace {
// A number as it is written: 12.5 is the digits 125 with the point after two of them.
struct Decimal {
    explicit Decimal(std::string_view text) {
        isNegative = text.starts_with('-');
        text.remove_prefix(isNegative);
        const size_t exponent = std::min(text.find('e'), text.size());
        for (const char next : text.substr(0, exponent))
            if (next != '.') digits += next;
        point = static_cast<int>(std::min(text.find('.'), exponent));
        int shift = 0;
        if (exponent < text.size()) ParseNumber(text.substr(exponent + (text[exponent + 1] == '+' ? 2 : 1)), shift);
        point += shift;
    }

    void Round(int decimals) {
        const int kept = point + decimals;
        if (kept >= static_cast<int>(digits.size())) return;
        const bool isUp = kept >= 0 && digits[static_cast<size_t>(kept)] >= '5';
        digits.resize(static_cast<size_t>(std::max(kept, 0)));
        if (!isUp) return;
        while (!digits.empty() && digits.back() == '9') digits.pop_back();
        if (digits.empty()) {
            digits = "1";
            ++point;
        } else ++digits.back();
    }

    char At(int place) const {
        return place >= 0 && place < static_cast<int>(digits.size()) ? digits[static_cast<size_t>(place)] : '0';
    }
    bool IsZero() const { return digits.find_first_not_of('0') == std::string::npos; }

    std::string digits;
    int point = 0;
    bool isNegative = false;
};

// "#,0.0#' s'": how many digits there are at least before the point, at least and at most after it, and what stands
// around them.
struct Pattern {
    explicit Pattern(std::string_view text) {
        if (ReadLetter(text)) return;
        bool hasDigits = false, isAfterPoint = false, isQuoted = false;
        for (const char next : text) {
            const bool isDigit = next == '0' || next == '#';
            if (next == '\'') isQuoted = !isQuoted;
            else if (isQuoted || !(isDigit || next == '.' || next == ',')) (hasDigits ? after : before) += next;
            else if (next == ',') isGrouped = true;
            else if (next == '.') isAfterPoint = true;
            else if (!isAfterPoint) whole += next == '0' || whole > 0;
            else if (++mostDecimals; next == '0') decimals = mostDecimals;
            hasDigits |= isDigit;
        }
    }

    static constexpr int MostDigits = 99;

    bool ReadLetter(std::string_view text) {  // "D2", "F2", "N0"
        if (text.empty() || std::string_view("DFN").find(text[0]) == std::string_view::npos) return false;
        int count = text[0] == 'D' ? 1 : 2;
        if (text.size() > 1 && !ParseNumber(text.substr(1), count)) return false;
        count = std::clamp(count, 0, MostDigits);
        whole = text[0] == 'D' ? count : 1;
        decimals = mostDecimals = text[0] == 'D' ? 0 : count;
        isGrouped = text[0] == 'N';
        return true;
    }

    int whole = 0, decimals = 0, mostDecimals = 0;
    bool isGrouped = false;
    std::string before, after;
};
}

static std::string Write(Decimal number, const Pattern& pattern) {
    number.Round(pattern.mostDecimals);
    std::string text = pattern.before;
    if (number.isNegative && !number.IsZero()) text.insert(0, 1, '-');
    const size_t start = text.size();
    int first = 0;  // the first digit that counts
    while (first < number.point && number.At(first) == '0') ++first;
    for (int place = std::min(first, number.point - pattern.whole); place < number.point; ++place) {
        if (pattern.isGrouped && text.size() > start && (number.point - place) % 3 == 0) text += ',';
        text += number.At(place);
    }
    int decimals = pattern.mostDecimals;
    while (decimals > pattern.decimals && number.At(number.point + decimals - 1) == '0') --decimals;
    if (decimals > 0) text += '.';
    for (int i = 0; i < decimals; ++i) text += number.At(number.point + i);
    return text + pattern.after;
}

std::string FormatNumber(const FormatArgument& number, std::string_view pattern) {
    // Nan, inf, true and false.
    if (!number.isNumber || number.text.find_first_of("naf") != std::string::npos) return number.text;
    return Write(Decimal(number.text), Pattern(pattern));
}

// "{0:D2}" at the beginning of the text; answers its length, or 0 when it can't be filled.
static size_t FillPlace(std::string& filled, std::string_view text, std::initializer_list<FormatArgument> arguments) {
    const size_t end = text.find('}');
    if (text[0] != '{' || end == std::string_view::npos) return 0;
    const std::string_view place = text.substr(1, end - 1);
    const size_t colon = std::min(place.find(':'), place.size());
    size_t number = 0;
    if (!ParseNumber(place.substr(0, colon), number) || number >= arguments.size()) return 0;
    const FormatArgument& argument = arguments.begin()[number];
    filled += colon + 1 < place.size() ? FormatNumber(argument, place.substr(colon + 1)) : argument.text;
    return end + 1;
}

std::string Formatted(std::string_view text, std::initializer_list<FormatArgument> arguments, bool* isFilled) {
    std::string filled;
    if (isFilled) *isFilled = true;
    for (std::string_view rest = text; !rest.empty();) {
        size_t length = 1;
        const bool isBrace = rest[0] == '{' || rest[0] == '}';
        if (isBrace && rest.substr(1, 1) != rest.substr(0, 1)) length = FillPlace(filled, rest, arguments);
        else {
            filled += rest[0];
            length += isBrace;
        }  // a doubled one stands for itself
        if (length == 0) {
            if (isFilled) *isFilled = false;
            return std::string(text);
        }
        rest.remove_prefix(length);
    }
    return filled;
}
