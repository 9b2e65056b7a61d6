#pragma once

// A text with up to three values in its places, each with at most one decimal: "Lasts 12.5 s".
std::string FormattedWithValues(std::string_view text, const std::vector<float>& values);
std::string TranslatedWithValues(std::string_view key, const std::vector<float>& values);
