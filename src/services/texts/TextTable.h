#pragma once
#include <string>
#include <string_view>

// The words of the game: content/texts/en.csv, one row a key. Translations are asked for through the StudioHelper.
struct TextTable {
    static void Open();
    static std::string Find(std::string_view key);  // empty when there is none
};
