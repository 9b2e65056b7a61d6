#pragma once

// The text of that key with up to three values in its places, each with at most one decimal: "Lasts 12.5 s".
std::string TranslatedWithValues(std::string_view key, const std::vector<float>& values);
