// sheet NAME PICTURE...: puts screenshots side by side, small, on NAME-1.png, NAME-2.png and so on.
#include <SDL_image.h>
#include <cstdio>

constexpr int Columns = 6, RowCount = 2, Width = 360, Height = 640, Gap = 8;

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

static Surface Empty(int width, int height) {
    return {SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGB888), SDL_FreeSurface};
}

static bool Place(const char* file, SDL_Surface& sheet, int index) {
    const Surface picture(IMG_Load(file), SDL_FreeSurface);
    if (!picture) return false;
    const Surface plain(SDL_ConvertSurface(picture.get(), sheet.format, 0), SDL_FreeSurface);
    const Surface half = Empty(plain->w / 2, plain->h / 2);  // in two steps, so that no pixel is skipped
    const SDL_Rect place{index % Columns * (Width + Gap), index / Columns * (Height + Gap), Width, Height};
    return SDL_SoftStretchLinear(plain.get(), nullptr, half.get(), nullptr) == 0 &&
           SDL_SoftStretchLinear(half.get(), nullptr, &sheet, &place) == 0;
}

int main(int count, char** words) {
    for (int first = 2, page = 1; first < count; first += Columns * RowCount, ++page) {
        const int pictures = std::min(count - first, Columns * RowCount);
        const Surface sheet =
            Empty(std::min(pictures, Columns) * (Width + Gap), ((pictures - 1) / Columns + 1) * (Height + Gap));
        bool isWell = true;
        for (int i = 0; i < pictures && isWell; ++i) isWell = Place(words[first + i], *sheet, i);
        if (isWell && IMG_SavePNG(sheet.get(), Text(words[1], "-", page, ".png").c_str()) == 0) continue;
        std::fprintf(stderr, "%s\n", SDL_GetError());
        return 1;
    }
}
