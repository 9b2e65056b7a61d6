#pragma once
#include "base/Numbers.h"

// The one way in which code asks for a text that players read: Translated("Shop.Left", {count}) fills "{0} left".
// The content check knows every key that is written out inside such a call, or inside TextKey(...). Of a key that ends
// in a point, Translated(Text("Rarity.", name)), it wants at least one heir.
std::string Translated(std::string_view key, std::initializer_list<FormatArgument> arguments = {});

// Marks a key that is kept for later, in a table or a field.
constexpr const char* TextKey(const char* key) { return key; }
