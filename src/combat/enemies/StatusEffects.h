/*
 * Gives each status a bit of its own and the operators to join, test and clear them: Stunned |
 * Frozen is 5, and 5 & ~Frozen leaves 1.
 */
#pragma once

// What has hold of an enemy; several may at once.
enum class StatusEffects { None = 0, Stunned = 1, Glued = 2, Frozen = 4, Inverted = 8, Burning = 16 };

constexpr StatusEffects operator|(StatusEffects a, StatusEffects b) {
    return static_cast<StatusEffects>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr StatusEffects operator&(StatusEffects a, StatusEffects b) {
    return static_cast<StatusEffects>(static_cast<int>(a) & static_cast<int>(b));
}
// Also sets bits that no status has (~Frozen is -5), so use it as a mask for &.
constexpr StatusEffects operator~(StatusEffects a) { return static_cast<StatusEffects>(~static_cast<int>(a)); }
