#pragma once
#include "base/Random.h"
#include <iterator>

// Draws one of a list, each as often as its weight says: WeightedDraw(rows, &ArtifactConfig::Weight). It takes a number
// below the sum and answers the first whose running sum exceeds it. Weights below 0 count as 0; when nothing has any,
// there is no answer and no number is drawn.
template <class List, class WeightOf = std::identity>
auto* WeightedDraw(List& items, WeightOf weightOf = {}) {
    using Weight = std::remove_cvref_t<decltype(std::invoke(weightOf, *std::begin(items)))>;
    const auto weight = [&](auto& item) { return std::max<Weight>(std::invoke(weightOf, item), 0); };
    decltype(&*std::begin(items)) drawn = nullptr;
    Weight total = 0;
    for (auto& item : items) total += weight(item);
    if (total <= 0) return drawn;

    Weight left;
    if constexpr (std::integral<Weight>) left = Random::Below(static_cast<int>(total));
    else left = Random::Value() * total;
    for (auto& item : items) {
        if (weight(item) <= 0) continue;
        drawn = &item;
        if (left < weight(item)) break;
        left -= weight(item);
    }
    return drawn;
}
