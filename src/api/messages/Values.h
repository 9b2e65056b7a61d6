#pragma once
#include "base/Dictionary.h"

// A message of the game server's API is a plain struct: its fields, in their order, are all that Wire.h needs to know.
// What is optional is left out of the JSON while it is absent.
namespace NakamaHttp {

using String = std::optional<std::string>;
using Object = Node;  // any JSON value; a number keeps its digits, however many

// Lists and maps start empty. One that a reply gives as null is absent, and can still be walked through.
template <class Item>
struct List : std::vector<Item> {
    using std::vector<Item>::vector;
    bool isAbsent = false;
};

template <class Value, class Key = std::string>
struct Map : Dictionary<Key, Value> {
    bool isAbsent = false;
};

struct Empty {};

}
