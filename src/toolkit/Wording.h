#pragma once
#include "base/Description.h"
#include "base/Numbers.h"

// A translated text in capitals: its accented and Cyrillic letters too.
std::string InCapitals(std::string_view text);

// Fills a pattern such as "{0}d {1:D2}h". A d, h, m or s right after a placeholder is written in the player's language.
std::string FormattedTime(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

// How so many seconds and more are written: {0} days, {1} hours, {2} minutes, {3} seconds, {4} hours with the days.
// What stands in brackets is left out when its number is 0: "{1}H[ {2}M]".
struct TimePattern {
    static void Describe(Description& pattern);
    long long from = 0;
    std::string text;
};
std::string WrittenTime(double seconds, const std::vector<TimePattern>& patterns);  // by the first that applies
