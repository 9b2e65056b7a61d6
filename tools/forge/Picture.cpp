/*
 * Samples, reads and writes pictures whose colours are multiplied by their alpha. PNG files hold
 * plain colours, so LoadPng multiplies on the way in and SavePng divides on the way out. Both go
 * through SDL surfaces of four bytes per pixel.
 */
#include "Picture.h"
#include "base/Text.h"
#include <SDL_image.h>
#include <cmath>
#include <memory>
#include <stdexcept>

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

Colour Sampled(const Picture& picture, float x, float y) {
    // Floor, not a plain cast, which would round towards zero: x = -0.5 must give column -1 and a
    // share of 0.5, so that the picture fades out evenly beyond its left and top edges.
    const int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
    const float right = x - static_cast<float>(left), down = y - static_cast<float>(top);
    const auto at = [&](int column, int row) {
        const bool isInside = column >= 0 && row >= 0 && column < picture.width && row < picture.height;
        return isInside ? picture[row][column] : Colour{0, 0, 0, 0};
    };
    return Mixed(Mixed(at(left, top), at(left + 1, top), right), Mixed(at(left, top + 1), at(left + 1, top + 1), right),
                 down);
}

Picture LoadPng(const std::string& file) {
    const Surface loaded(IMG_Load(file.c_str()), SDL_FreeSurface);
    // Whatever the file holds becomes red, green, blue, alpha in this order in memory, which the
    // loop below relies on. A failed load passes on null, so one check covers both steps.
    const Surface surface(loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                          SDL_FreeSurface);
    if (!surface) throw std::runtime_error(Text("'", file, "' can't be read: ", SDL_GetError()));
    Picture picture(surface->w, surface->h);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            // Rows are found by the pitch, since SDL may pad them beyond width * 4.
            const auto* pixel = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch + x * 4;
            const float alpha = static_cast<float>(pixel[3]) / 255;
            picture[y][x] = (Colour::Hex(static_cast<unsigned>(pixel[0] << 16 | pixel[1] << 8 | pixel[2])) * alpha)
                                .WithAlpha(alpha);
        }
    return picture;
}

void SavePng(const Picture& picture, const std::string& file) {
    std::vector<unsigned char> bytes;
    bytes.reserve(picture.values.size() * 4);
    for (const Colour& colour : picture.values) {
        // A fully transparent pixel has no colour to recover. It becomes zeros instead of a
        // division by zero.
        const float strength = colour.a > 0 ? 1 / colour.a : 0;
        // Clamped first, because sums of colours can leave the range and the cast is only defined
        // within it. The half rounds: 0.5 becomes 128.
        for (const float part : {colour.r * strength, colour.g * strength, colour.b * strength, colour.a})
            bytes.push_back(static_cast<unsigned char>(std::clamp(part, 0.f, 1.f) * 255 + 0.5f));
    }
    // The surface uses these bytes without copying them, so they have to outlive it.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), picture.width, picture.height, 32,
                                                             picture.width * 4, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), file.c_str()))
        throw std::runtime_error(Text("'", file, "' can't be written: ", SDL_GetError()));
}
