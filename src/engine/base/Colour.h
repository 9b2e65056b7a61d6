#pragma once
#include <string>
#include <string_view>

// Straight alpha, each part from 0 to 1.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Colour Hex(unsigned rgb, float alpha = 1) {
        return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
                static_cast<float>(rgb & 255) / 255, alpha};
    }
    // "#RGB", "#RRGGBB", "#RRGGBBAA" or a common name; otherwise it stays.
    static bool Parse(std::string_view text, Colour& colour);
    std::string ToText() const;  // "#RRGGBB", with alpha when it isn't 1

    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    friend constexpr Colour operator*(Colour x, Colour y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
    friend bool operator==(Colour, Colour) = default;
};

constexpr Colour White{}, Clear{1, 1, 1, 0};
constexpr Colour Mixed(Colour from, Colour to, float progress) {
    return {from.r + (to.r - from.r) * progress, from.g + (to.g - from.g) * progress,
            from.b + (to.b - from.b) * progress, from.a + (to.a - from.a) * progress};
}
