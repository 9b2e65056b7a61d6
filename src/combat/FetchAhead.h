#pragma once
#include "combat/RPGCollider.h"

constexpr size_t Ahead = 4;  // so many things later, what was asked for is there

// Of one whose own beginning has been fetched before.
template <class T>
void FetchPlaceAndShape(const Ref<T>& one, Ref<RPGCollider> T::* collider) {
    if (!one) return;
    Fetch(&one->Object().position);
    (one.Get()->*collider).Fetch(1);
}

// So many cache lines of those that come after that one, their places and their colliders.
template <class T>
void FetchAhead(const std::vector<Ref<T>>& list, size_t number, Ref<RPGCollider> T::* collider, unsigned lines) {
    if (number + 2 * Ahead < list.size()) list[number + 2 * Ahead].Fetch(lines);
    if (number + Ahead < list.size()) FetchPlaceAndShape(list[number + Ahead], collider);
}
