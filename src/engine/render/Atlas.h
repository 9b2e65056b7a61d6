#pragma once
#include "render/Painter.h"
#include "render/Sprite.h"

struct SDL_Renderer;
struct SDL_Texture;

// A version of a picture on one of the pages.
struct AtlasPlace {
    int page = -1;
    int left = 0, top = 0, width = 0, height = 0;
    Area share;  // of the page, as the painter needs it; its top is the picture's
};

constexpr int LookCount = 3, SizeCount = 5;  // whole, half, quarter...

// What the sprites keep of it.
struct AtlasPlaces {
    ~AtlasPlaces();
    AtlasPlace places[LookCount][SizeCount];
    int opening;  // of the atlas, when they were made
};

// All pictures that are drawn, side by side on a few large textures, so that thousands of sprites are one call. Each
// has smaller versions, for pictures that are shown much smaller than they are, and versions for each look, all made
// when they are first needed. A backdrop has a texture of its own. Pixels are kept premultiplied.
class Atlas {
public:
    static bool CanBeDrawnBy(SDL_Renderer* renderer);
    static void Open(SDL_Renderer* renderer);
    static void Close();

    static const AtlasPlace& Find(const Sprite& sprite, Look look, int halvings);  // page -1 without a display
    static SDL_Texture* Texture(int page);
    static Vector WhitePlace();  // on each page, for plain colours; the first page is always there
};
