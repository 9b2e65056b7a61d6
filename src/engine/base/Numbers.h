#pragma once
#include "base/Text.h"
#include <initializer_list>

// Numbers as players read them, always with a decimal point, whatever the device's language is.

double RoundHalfEven(double value);  // 2.5 is 2, 3.5 is 4: card counts, prices, progress
double RoundHalfAway(double value);  // 2.5 is 3: numbers in texts
int ToInt(double value);  // towards zero; what doesn't fit becomes the nearest whole number that does, no number 0
bool IsNearly(float a, float b);  // equal but for the last digits

// One value for a text. A number keeps its shortest form, so that a float doesn't show the digits of a double.
struct FormatArgument {
    FormatArgument(std::string_view text) : text(text) {}
    FormatArgument(const std::string& text) : text(text) {}
    FormatArgument(const char* text) : text(text) {}
    template <class Number>
        requires std::is_arithmetic_v<Number>
    FormatArgument(Number number) : text(Text(number)), isNumber(true) {}

    std::string text;
    bool isNumber = false;
};

// By a pattern of digits ("0.##", "#,0", "#.00'K'"), or by a letter with a count of digits:
// "D2" whole and padded, "F2" fixed decimals, "N0" with separators. Halves are rounded away from zero.
std::string FormatNumber(const FormatArgument& number, std::string_view pattern);

// Formatted("{0:D2} of {1}", {3, "ten"}). A text with a place that can't be filled comes back as it is;
// isFilled then tells.
std::string Formatted(std::string_view text, std::initializer_list<FormatArgument> arguments, bool* isFilled = nullptr);
