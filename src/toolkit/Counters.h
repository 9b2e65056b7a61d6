#pragma once
#include <concepts>
#include <limits>

// Balances and counters stop at the ends of their type instead of wrapping around.

template <std::signed_integral Whole>
constexpr Whole Saturated(__int128 value) {
    using Limits = std::numeric_limits<Whole>;
    return value < Limits::min() ? Limits::min() : value > Limits::max() ? Limits::max() : static_cast<Whole>(value);
}

template <std::signed_integral Whole>
constexpr Whole SaturatedSum(Whole value, long long amount) {
    return Saturated<Whole>(static_cast<__int128>(value) + amount);
}

template <std::signed_integral Whole>
constexpr Whole SaturatedProduct(Whole value, long long factor) {
    return Saturated<Whole>(static_cast<__int128>(value) * factor);
}

template <std::signed_integral Whole>
constexpr void CountUp(Whole& counter, long long amount = 1) {
    counter = SaturatedSum(counter, amount);
}
