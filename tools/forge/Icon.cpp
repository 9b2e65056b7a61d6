/*
 * Turns an SVG icon into a shaded sprite. Anatomy measures the icon: what it covers, its separate
 * pieces and gaps, and how far each pixel is from the icon and from the sprite's outer edge. Paint
 * gives pieces and gaps flat colours, Relief derives slopes from the painted areas and the
 * sprite's body, and Forge lights each pixel and fills the rest with ink. ShowPieces needs only
 * the anatomy. Anatomy works at 1024 pixels, paint and slopes at half that, so coordinates double
 * on the way back to it.
 */
#include "Icon.h"
#include "Mask.h"
#include <SDL_image.h>
#include <cmath>
#include <stdexcept>

void IconRecipe::Describe(Description& recipe) {
    recipe.Fields<&IconRecipe::icon, &IconRecipe::pieces, &IconRecipe::gaps, &IconRecipe::otherGaps,
                  &IconRecipe::smallestGap, &IconRecipe::ink, &IconRecipe::gapInk, &IconRecipe::grow,
                  &IconRecipe::bevel, &IconRecipe::dome, &IconRecipe::open, &IconRecipe::flipped, &IconRecipe::size>();
}

namespace {
constexpr int side = 1024, iconSide = 844;  // the rest is room for the outline

// What an icon is made of, before it gets any colours.
struct Anatomy {
    Anatomy(const IconRecipe& recipe, const std::string& svgFile);

    Grid<float> cover;     // how much of each pixel the icon covers
    Grid<float> distance;  // to the icon
    Grid<float> depth;     // below the sprite's outer edge; the sprite is the icon, its outline and its closed gaps
    Pieces pieces, gaps;
};

Grid<float> Draw(const IconRecipe& recipe, const std::string& svgFile) {
    SDL_RWops* file = SDL_RWFromFile(svgFile.c_str(), "rb");
    SDL_Surface* surface = file ? IMG_LoadSizedSVG_RW(file, iconSide, iconSide) : nullptr;
    // The loader doesn't close the file, so it is closed here, also when loading failed.
    if (file) SDL_RWclose(file);
    if (!surface) throw std::runtime_error(Text("the icon '", recipe.icon, "' can't be read"));

    Grid<float> cover(side, side);
    constexpr int margin = (side - iconSide) / 2;
    for (int y = 0; y < std::min(surface->h, iconSide); ++y)
        for (int x = 0; x < std::min(surface->w, iconSide); ++x) {
            const auto* pixel = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch + x * 4;
            // Only alpha counts; the icon's own colours are ignored. Flipped, its column 0 lands
            // at 90 + 843 = 933.
            cover[margin + y][margin + (recipe.flipped ? iconSide - 1 - x : x)] = static_cast<float>(pixel[3]) / 255;
        }
    SDL_FreeSurface(surface);
    return cover;
}

template <class Condition>
Mask Where(Condition isWanted) {
    Mask mask(side, side);
    for (size_t i = 0; i < mask.values.size(); ++i) mask.values[i] = isWanted(i);
    return mask;
}

Anatomy::Anatomy(const IconRecipe& recipe, const std::string& svgFile) : cover(Draw(recipe, svgFile)) {
    // Reads the cover by reference, so pieces are counted after growing, when neighbours may have
    // joined.
    const auto isIcon = [&](size_t i) { return cover.values[i] > 0.5f; };
    distance = DistanceTo(Where(isIcon));
    if (recipe.grow > 0)
        for (size_t i = 0; i < cover.values.size(); ++i) {
            // With grow 6, a pixel 5.5 away is fully covered, one at 6 half and one at 6.5 not at
            // all. The distances shrink along, since the outline is measured from the grown icon.
            cover.values[i] = std::max(cover.values[i], std::clamp(recipe.grow + 0.5f - distance.values[i], 0.f, 1.f));
            distance.values[i] = std::max(distance.values[i] - recipe.grow, 0.f);
        }
    pieces = Pieces(Where(isIcon));

    // Outside is what can be reached from the corner without coming nearer to the icon than its outline is wide.
    const Pieces far(Where([&](size_t i) { return distance.values[i] > recipe.ink; }));
    // Open lets every such area count as outside, so holes stay clear; otherwise only the one that
    // holds the first corner.
    depth =
        DistanceTo(Where([&](size_t i) { return far.values[i] && (recipe.open || far.values[i] == far.values[0]); }));
    gaps = Pieces(
        Where([&](size_t i) { return distance.values[i] > recipe.gapInk && depth.values[i] > recipe.ink * 0.9f; }));
}

std::optional<Colour> ColourOfGap(const IconRecipe& recipe, const Pieces& gaps, int number) {
    if (!number) return {};
    // Listed gaps get their colour whatever their size; the others need more than smallestGap and
    // otherwise stay ink.
    if (number <= static_cast<int>(recipe.gaps.size())) return recipe.gaps[number - 1];
    return gaps.areas[number] > recipe.smallestGap ? recipe.otherGaps : std::nullopt;
}

// All colours as if there were no light, at half the size; clear where there will be nothing but ink.
Picture Paint(const IconRecipe& recipe, const Anatomy& icon) {
    Picture paint(side, side, Colour{0, 0, 0, 0});
    // Leaves out the first and last row, so that the neighbours at i - side and i + side exist.
    for (size_t i = side; i < paint.values.size() - side; ++i) {
        if (const auto gap = ColourOfGap(recipe, icon.gaps, icon.gaps.values[i]))
            paint.values[i] = *gap * std::min(icon.distance.values[i] - recipe.gapInk, 1.f);
        if (icon.cover.values[i] <= 0) continue;
        // Pixels covered by half or less belong to no piece and borrow the highest number next to
        // them.
        const auto& pieces = icon.pieces.values;
        // Its soft edge.
        const int piece =
            pieces[i] ? pieces[i] : std::max({pieces[i - 1], pieces[i + 1], pieces[i - side], pieces[i + side]});
        // Pieces beyond the list share its last colour: with three colours, piece 5 takes the
        // third.
        if (piece)
            paint.values[i] = recipe.pieces[std::min<size_t>(piece, recipe.pieces.size()) - 1] * icon.cover.values[i];
    }
    return Halved(paint);
}

// The surface's slope at each pixel of the painted picture: every piece is a pillow, and the whole sprite bulges a
// little.
class Relief {
public:
    // The pillow is made from the painted areas alone, without the ink; the dome from the whole
    // sprite, ink and closed gaps included, shrunk from 1024 to 128 pixels.
    Relief(const IconRecipe& recipe, const Anatomy& icon, const Picture& paint)
        : _shoulder(recipe.bevel * 0.2625f), _bulge(recipe.dome * 6.75f) {
        Grid<float> painted(paint.width, paint.height), body(side, side);
        for (size_t i = 0; i < painted.values.size(); ++i) painted.values[i] = paint.values[i].a;
        for (size_t i = 0; i < body.values.size(); ++i) body.values[i] = icon.depth.values[i] > 0;
        _pillow = Pillow(painted, recipe.bevel / 2);
        _dome = Pillow(Halved(Halved(Halved(body))), 15);
    }
    // Needs a neighbour on each side, so x and y must stay off the picture's border, as in Forge's
    // loop.
    Vector SlopeAt(int x, int y) const {
        const Vector shoulder{_pillow[y][x + 1] - _pillow[y][x - 1], _pillow[y + 1][x] - _pillow[y - 1][x]};
        // A dome pixel spans four here, and centres must match: (x + 0.5) / 4 - 0.5 is x / 4 -
        // 0.375, so 10 becomes 2.125.
        const float domeX = static_cast<float>(x) / 4 - 0.375f, domeY = static_cast<float>(y) / 4 - 0.375f;
        const Vector bulge{DomeAt(domeX + 1, domeY) - DomeAt(domeX - 1, domeY),
                           DomeAt(domeX, domeY + 1) - DomeAt(domeX, domeY - 1)};
        return shoulder * _shoulder + bulge * _bulge;
    }

private:
    float DomeAt(float x, float y) const;

    float _shoulder, _bulge;
    Grid<float> _pillow, _dome;
};

float Relief::DomeAt(float x, float y) const {
    // The 1.01 leaves room for the right and lower neighbour: in 128 pixels x ends at 126.99,
    // between 126 and 127.
    x = std::clamp(x, 0.f, static_cast<float>(_dome.width) - 1.01f);
    y = std::clamp(y, 0.f, static_cast<float>(_dome.height) - 1.01f);
    const int left = static_cast<int>(x), top = static_cast<int>(y);
    const float *upper = _dome[top] + left, *lower = _dome[top + 1] + left;
    return Mixed(Mixed(upper[0], upper[1], x - static_cast<float>(left)),
                 Mixed(lower[0], lower[1], x - static_cast<float>(left)), y - static_cast<float>(top));
}

// Light falls from the upper left. Colours are shaded towards violet and lit towards cream, never towards black or
// white.
Colour Lit(Colour colour, Vector slope, float down) {
    const Vector normal = Vector{-slope.x, -slope.y, 1}.Normalized();
    // Here y points down, so the light comes from above. A flat surface gets 0.52, between the end
    // of the shade at 0.46 and the start of the light at 0.56, and keeps its colour.
    const float brightness = Dot(normal, {-0.42f, -0.74f, 0.52f});
    const Colour shade = Mixed(colour * 0.56f, Colour::Hex(0x381A75), 0.26f),
                 light = Mixed(colour, Colour::Hex(0xFFF7CC), 0.52f);

    Colour lit = Mixed(shade, colour, SmoothStep(-0.05f, 0.46f, brightness));
    lit = Mixed(lit, light, SmoothStep(0.56f, 0.93f, brightness));
    lit = Mixed(lit, light, 0.22f * (1 - SmoothStep(0, 0.5f, down)));
    lit = Mixed(lit, shade, 0.35f * SmoothStep(0.55f, 1.05f, down));
    if (brightness > 0.55f)
        lit = Mixed(lit, White,
                    0.55f * SmoothStep(0.55f, 0.8f, brightness) * std::pow(Dot(normal, {-0.27f, -0.48f, 0.84f}), 60.f));
    // What the sky throws back from below.
    return Mixed(lit, Colour::Hex(0x9EBFFF), 0.22f * SmoothStep(0.45f, 0.8f, normal.x * 0.35f + normal.y * 0.8f));
}
}

Picture Forge(const IconRecipe& recipe, const std::string& svgFile) {
    // Ink takes a tint from the first piece, and Paint picks its last colour by size() - 1, which
    // needs at least one.
    if (recipe.pieces.empty()) throw std::runtime_error("an icon needs the colours of its pieces");
    const Anatomy icon(recipe, svgFile);
    const Picture paint = Paint(recipe, icon);
    const Relief relief(recipe, icon, paint);
    const Colour ink = Mixed(Colour::Hex(0x180D30), recipe.pieces[0] * 0.3f, 0.35f);

    const auto isEmpty = [&](int y) {
        return std::all_of(paint[y], paint[y] + paint.width, [](Colour colour) { return colour.a <= 0; });
    };
    int top = 0, bottom = paint.height - 1;
    while (top < bottom && isEmpty(top)) ++top;
    while (top < bottom && isEmpty(bottom)) --bottom;

    Picture sprite(paint.width, paint.height, Colour{0, 0, 0, 0});
    for (int y = 1; y < sprite.height - 1; ++y)
        for (int x = 1; x < sprite.width - 1; ++x) {
            float opacity = 0;
            for (const int row : {2 * y, 2 * y + 1})
                for (const int column : {2 * x, 2 * x + 1}) opacity += SmoothStep(0, 3.5f, icon.depth[row][column]) / 4;
            if (opacity <= 0) continue;
            const Colour colour = paint[y][x];
            const float down = static_cast<float>(y - top) / static_cast<float>(bottom - top);
            // Lighting needs the plain colour, so alpha is divided out first and then decides how
            // much ink shows.
            const Colour lit =
                colour.a > 0 ? Mixed(ink, Lit(colour * (1 / colour.a), relief.SlopeAt(x, y), down), colour.a) : ink;
            sprite[y][x] = lit.WithAlpha(1) * opacity;
        }
    while (sprite.width > recipe.size) sprite = Halved(sprite);
    // Only halved, so a size that isn't 512 over a power of two yields the next smaller one: 200
    // gives 128.
    return sprite;
}

// Shows by colour which number each piece and gap has, which is the order a recipe lists their
// colours in. It works without piece colours, so it can be used before they are chosen.
Picture ShowPieces(const IconRecipe& recipe, const std::string& svgFile) {
    static constexpr unsigned colours[] = {0xFFFFFF, 0xFF3333, 0x33E633, 0x4D66FF, 0xFFFF1A,
                                           0xFF33FF, 0x1AFFFF, 0xFF991A, 0x996633, 0x808080};
    const auto colourOf = [&](int number) { return Colour::Hex(colours[std::min(number - 1, 9)]); };
    const Anatomy icon(recipe, svgFile);
    Picture picture(side, side, Colour::Hex(0));
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            // Gaps are darker and chequered, to tell them from pieces of the same number.
            if (const int piece = icon.pieces[y][x]) picture[y][x] = colourOf(piece);
            else if (const int gap = icon.gaps[y][x])
                picture[y][x] = (colourOf(gap) * ((x / 16 + y / 16) % 2 ? 0.6f : 0.45f)).WithAlpha(1);
        }
    return Halved(picture);
}
