/*
 * Paints a road and the land beside it from a fixed scatter function instead of random numbers, so
 * a point gets the same colour and the road the same edge on every run. Paint asks IntoRoad how
 * far each pixel is from the edge, takes road or land by the sign and the seam's colours by the
 * amount. Fade is a second pass that mixes a haze into whatever the picture holds by then.
 */
#include "Ground.h"
#include <cmath>

void Ground::Describe(Description& ground) {
    ground.Fields<&Ground::road, &Ground::land, &Ground::bank, &Ground::foot, &Ground::rim, &Ground::distance>();
}
void Ground::Surface::Describe(Description& surface) {
    surface.Fields<&Surface::top, &Surface::bottom, &Surface::light, &Surface::dark, &Surface::patches>();
}

static float Scattered(int x, int y) {  // from 0 to 1, without any pattern
    uint32_t mixed = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u;
    mixed = (mixed ^ mixed >> 13) * 1274126177u;
    // Only 24 bits are kept, which a float holds exactly, so the result stays below 1.
    return static_cast<float>((mixed ^ mixed >> 16) & 0xFFFFFF) / 0x1000000;
}

// Soft hills from 0 to 1, one unit apart.
static float Hills(float x, float y) {
    const float left = std::floor(x), top = std::floor(y);
    const int column = static_cast<int>(left), row = static_cast<int>(top);
    const float right = SmoothStep(0, 1, x - left), down = SmoothStep(0, 1, y - top);
    return Mixed(Mixed(Scattered(column, row), Scattered(column + 1, row), right),
                 Mixed(Scattered(column, row + 1), Scattered(column + 1, row + 1), right), down);
}

// Measured sideways. Each half has its own bend of at most 38 + 10 pixels, so an edge lies 380 to
// 476 pixels from the middle.
float IntoRoad(Vector point) {
    const float side = point.x < 0 ? 0.f : 50.f, y = point.y + 2000;
    const float bend = (Hills(side + 3, y / 130) - 0.5f) * 76 + (Hills(side + 9, y / 34) - 0.5f) * 20;
    return 428 - (point.x < 0 ? bend - point.x : point.x - bend);
}

static Colour ColourOf(const Ground::Surface& surface, float hills, float down) {
    // Hills within 0.1 of 0.5 stay plain, and from 0.14 on the patch has its full strength.
    const float patch = SmoothStep(0.1f, 0.14f, std::abs(hills - 0.5f));
    return Mixed(Mixed(surface.top, surface.bottom, down), hills > 0.5f ? surface.light : surface.dark,
                 patch * surface.patches);
}

void Paint(Picture& picture, const Ground& ground) {
    for (int row = 0; row < picture.height; ++row)
        for (int column = 0; column < picture.width; ++column) {
            const Vector point{static_cast<float>(column - picture.width / 2),
                               static_cast<float>(picture.height / 2 - row)};
            const float x = point.x + 2000, y = 2000 - point.y, inside = IntoRoad(point),
                        down = static_cast<float>(row) / static_cast<float>(picture.height);
            Colour colour;
            if (inside > 0) {
                colour = ColourOf(ground.road, Hills(x / 90, y / 60) * 0.65f + Hills(x / 34 + 7, y / 24) * 0.35f, down);
                colour = Mixed(Mixed(ground.bank, colour, 0.35f), colour, SmoothStep(2, 17, inside));
            } else {
                colour = ColourOf(ground.land, Hills(x / 60 + 20, y / 46), down);
                // The lit edge spans 3 to 11 pixels from the road, so the dark foot, which ends at
                // 3, doesn't cover it.
                colour = Mixed(colour, ground.rim, 0.8f * std::max(0.f, 1 - std::abs(inside + 7) / 4));
                colour = Mixed(ground.foot, colour, SmoothStep(0, 3, -inside));
            }
            picture[row][column] = colour;
        }
}

void Fade(Picture& picture, Colour distance) {
    for (int row = 0; row < picture.height; ++row) {
        // The haze is 0.8 in the upper fifth and gone at 0.47 of the height.
        const float share =
            0.8f * (1 - SmoothStep(0.2f, 0.47f, static_cast<float>(row) / static_cast<float>(picture.height)));
        for (int column = 0; column < picture.width; ++column)
            picture[row][column] = Mixed(picture[row][column], distance, share);
    }
}
