#pragma once

// Sorts some dozens of items by a key, lowest first; equals keep their order. (The standard library's own doesn't
// compile without warnings in its version 12.)
template <class Item, class KeyOf>
void StableSort(std::vector<Item>& items, KeyOf keyOf) {
    for (auto next = items.begin(); next != items.end(); ++next)
        std::rotate(std::ranges::upper_bound(items.begin(), next, std::invoke(keyOf, *next), {}, keyOf), next,
                    next + 1);
}
