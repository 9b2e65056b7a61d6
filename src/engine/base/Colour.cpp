#include "base/Colour.h"
#include "base/Text.h"
#include <cmath>

static constexpr struct {
    std::string_view name;
    unsigned rgb;
} names[] = {{"red", 0xFF0000},       {"cyan", 0x00FFFF},    {"blue", 0x0000FF},   {"darkblue", 0x0000A0},
             {"lightblue", 0xADD8E6}, {"purple", 0x800080},  {"yellow", 0xFFFF00}, {"lime", 0x00FF00},
             {"white", 0xFFFFFF},     {"silver", 0xC0C0C0},  {"grey", 0x808080},   {"gray", 0x808080},
             {"black", 0x000000},     {"orange", 0xFFA500},  {"brown", 0xA52A2A},  {"maroon", 0x800000},
             {"green", 0x008000},     {"olive", 0x808000},   {"navy", 0x000080},   {"teal", 0x008080},
             {"aqua", 0x00FFFF},      {"magenta", 0xFF00FF}, {"fuchsia", 0xFF00FF}};

bool Colour::Parse(std::string_view text, Colour& colour) {
    for (const auto& [name, rgb] : names)
        if (name == text) {
            colour = Hex(rgb);
            return true;
        }
    if (!text.starts_with('#')) return false;

    unsigned value = 0;
    const auto digits = text.substr(1);
    if (std::from_chars(digits.data(), digits.data() + digits.size(), value, 16).ptr != digits.data() + digits.size())
        return false;
    if (digits.size() == 3) colour = Hex((value & 0xF00) * 0x1100 + (value & 0xF0) * 0x110 + (value & 0xF) * 0x11);
    else if (digits.size() == 6) colour = Hex(value);
    else if (digits.size() == 8) colour = Hex(value >> 8, static_cast<float>(value & 255) / 255);
    else return false;
    return true;
}

std::string Colour::ToText() const {
    std::string text = "#";
    const auto add = [&](float part) {
        const long value = std::lround(std::fmin(std::fmax(part, 0.f), 1.f) * 255);
        text += "0123456789ABCDEF"[value >> 4];
        text += "0123456789ABCDEF"[value & 15];
    };
    add(r);
    add(g);
    add(b);
    if (a != 1) add(a);
    return text;
}
