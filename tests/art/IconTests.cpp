#include "app/Folders.h"
#include "base/Colour.h"
#include "base/Text.h"
#include <SDL_image.h>
#include <cmath>
#include <doctest/doctest.h>
#include <memory>
#include <stdexcept>

namespace {
// A finished picture as the game will load it.
class Made {
public:
    explicit Made(std::string_view name) {
        SDL_Surface* loaded = IMG_Load(Text(ForgedFolder, "/", name, ".png").c_str());
        if (!loaded) throw std::runtime_error(Text("there is no '", name, "'"));
        _surface.reset(SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0));
        SDL_FreeSurface(loaded);
    }
    int Width() const { return _surface->w; }
    int Height() const { return _surface->h; }
    Colour At(int x, int y) const {
        const auto* pixel = static_cast<const uint8_t*>(_surface->pixels) + y * _surface->pitch + x * 4;
        return Colour::Hex(static_cast<unsigned>(pixel[0] << 16 | pixel[1] << 8 | pixel[2]),
                           static_cast<float>(pixel[3]) / 255);
    }
    float ShareNear(Colour wanted) const {
        int count = 0;
        for (int y = 0; y < Height(); ++y)
            for (int x = 0; x < Width(); ++x) {
                const Colour colour = At(x, y);
                count += colour.a == 1 && std::fabs(colour.r - wanted.r) + std::fabs(colour.g - wanted.g) +
                                                  std::fabs(colour.b - wanted.b) <
                                              0.2f;
            }
        return static_cast<float>(count) / static_cast<float>(Width() * Height());
    }

private:
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> _surface{nullptr, SDL_FreeSurface};
};

bool IsInk(Colour colour) { return colour.r < 0.3f && colour.g < 0.3f && colour.b < 0.35f; }
}

TEST_CASE("a forged icon has clear corners, an ink outline and the colours of its parts") {
    struct Row {
        const char* name;
        unsigned part, smallPart;
    };
    const Row rows[] = {{"icons/turret", 0x5FA8F2, 0xF2B33A},
                        {"icons/melee", 0x74C648, 0xFFF3C8},
                        {"icons/poison", 0x93E553, 0x3F9433}};
    for (const auto& [name, part, smallPart] : rows) {
        CAPTURE(name);
        const Made icon(name);
        const int last = icon.Width() - 1;
        CHECK(icon.Width() == 256);
        for (const Colour corner : {icon.At(0, 0), icon.At(last, 0), icon.At(0, last), icon.At(last, last)})
            CHECK(corner.a == 0);
        CHECK(icon.ShareNear(Colour::Hex(part)) > 0.02f);
        CHECK(icon.ShareNear(Colour::Hex(smallPart)) > 0.001f);

        for (int y = 0; y <= last; ++y) {  // whatever line one follows inwards, ink comes first
            int x = 0;
            while (x <= last && icon.At(x, y).a < 1) ++x;
            if (x <= last) CHECK(IsInk(icon.At(x, y)));
        }
    }
}
