#pragma once
#include "base/Numbers.h"

// A translated text in capitals: its accented and Cyrillic letters too.
std::string InCapitals(std::string_view text);

// Fills a pattern such as "{0}d {1:D2}h". A d, h, m or s right after a placeholder is written in the player's language.
std::string FormattedTime(std::string_view pattern, std::initializer_list<FormatArgument> arguments);
