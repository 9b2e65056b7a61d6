#include "render/Sprite.h"
#include "base/Log.h"
#include "render/Atlas.h"
#include <SDL_image.h>
#include <cstring>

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

const Sprite::Pixels& Sprite::Read() const {
    if (_pixels.rgba.empty()) _pixels = Make();
    return _pixels;
}

void Sprite::LoadBytes(std::string bytes) {
    if (bytes.size() < 24 || !bytes.starts_with("\x89PNG")) return Log::Error("'", path, "' is no PNG file");
    SetMeasures({static_cast<float>(BigEndian(bytes, 16)), static_cast<float>(BigEndian(bytes, 20))});
    _file = std::move(bytes);
}

Sprite::Pixels Sprite::Make() const {
    Pixels pixels{static_cast<int>(_size.x), static_cast<int>(_size.y), {}};
    const size_t row = static_cast<size_t>(pixels.width) * 4;
    pixels.rgba.resize(row * static_cast<size_t>(pixels.height));
    SDL_Surface* const read = IMG_Load_RW(SDL_RWFromConstMem(_file.data(), static_cast<int>(_file.size())), 1);
    SDL_Surface* const picture = read ? SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    if (picture)
        for (int y = 0; y < picture->h; ++y)
            std::memcpy(&pixels.rgba[static_cast<size_t>(y) * row],
                        static_cast<const char*>(picture->pixels) + y * picture->pitch, row);
    else Log::Error("'", path, "' can't be read: ", IMG_GetError());
    SDL_FreeSurface(picture);
    SDL_FreeSurface(read);
    return pixels;
}
