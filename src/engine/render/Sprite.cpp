#include "render/Sprite.h"
#include "base/Log.h"
#include "render/Atlas.h"
#include <SDL_image.h>

Sprite::Sprite() = default;
Sprite::~Sprite() = default;

static int BigEndian(const std::string& bytes, size_t at) {
    int value = 0;
    for (size_t i = at; i < at + 4; ++i) value = value << 8 | static_cast<unsigned char>(bytes[i]);
    return value;
}

void Sprite::SetMeasures(Vector size, Area border, float margin) {
    _size = size;
    _border = border;
    _margin = margin;
}

void Sprite::SetPixels(Pixels pixels) {
    SetMeasures({static_cast<float>(pixels.width), static_cast<float>(pixels.height)});
    _pixels = std::move(pixels);
    _places.reset();
}

// What fills the screen is shown in one size and one look, so the atlas won't ask again.
Sprite::Pixels Sprite::Read() const {
    constexpr size_t MostKeptBytes = 5 << 20;
    if (!_pixels.rgba.empty()) return _pixels;
    Pixels made = Make();
    if (made.rgba.size() <= MostKeptBytes) _pixels = made;
    return made;
}

void Sprite::LoadBytes(std::string bytes) {
    if (bytes.size() < 24 || !bytes.starts_with("\x89PNG")) return Log::Error("'", path, "' is no PNG file");
    SetMeasures({static_cast<float>(BigEndian(bytes, 16)), static_cast<float>(BigEndian(bytes, 20))});
}

Sprite::Pixels Sprite::Make() const {
    Pixels pixels{static_cast<int>(_size.x), static_cast<int>(_size.y), {}};
    pixels.rgba.resize(static_cast<size_t>(pixels.width) * static_cast<size_t>(pixels.height) * 4);
    std::string file;
    Content::ReadFile(path + ".png", file);
    SDL_Surface* const read = IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1);
    SDL_Surface* const picture = SDL_CreateRGBSurfaceWithFormatFrom(pixels.rgba.data(), pixels.width, pixels.height, 32,
                                                                    pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
    if (read) SDL_SetSurfaceBlendMode(read, SDL_BLENDMODE_NONE);
    if (!read || SDL_BlitSurface(read, nullptr, picture, nullptr) != 0)
        Log::Error("'", path, "' can't be read: ", IMG_GetError());
    SDL_FreeSurface(picture);
    SDL_FreeSurface(read);
    return pixels;
}
