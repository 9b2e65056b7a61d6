#include "Picture.h"
#include "base/Text.h"
#include <SDL_image.h>
#include <memory>
#include <stdexcept>

void SavePng(const Picture& picture, const std::string& file) {
    std::vector<unsigned char> bytes;
    bytes.reserve(picture.values.size() * 4);
    for (const Colour& colour : picture.values) {
        const float strength = colour.a > 0 ? 1 / colour.a : 0;
        for (const float part : {colour.r * strength, colour.g * strength, colour.b * strength, colour.a})
            bytes.push_back(static_cast<unsigned char>(std::clamp(part, 0.f, 1.f) * 255 + 0.5f));
    }
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), picture.width, picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32), SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), file.c_str())) throw std::runtime_error(Text("'", file, "' can't be written: ", SDL_GetError()));
}
