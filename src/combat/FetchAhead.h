#pragma once
#include "combat/RPGCollider.h"

// What takes part in a fight lies scattered in memory. A pass over thousands asks for the next ones while it works on others.
inline void Fetch(const void* thing, int lines = 1) {
    for (int line = 0; line < lines; ++line) __builtin_prefetch(static_cast<const char*>(thing) + 64 * line);
}

// The beginnings of those that come after that one, their places and their colliders.
template <class T>
void FetchAhead(const std::vector<Ref<T>>& list, size_t number, Ref<RPGCollider> T::*collider) {
    if (number + 12 < list.size()) Fetch(list[number + 12].Get(), 2);
    const T* next = number + 6 < list.size() ? list[number + 6].Get() : nullptr;
    if (!next) return;
    Fetch(&next->Object().position);
    Fetch((next->*collider).Get());
}
