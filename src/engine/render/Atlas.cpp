#include "render/Atlas.h"
#include "base/Log.h"
#include <SDL.h>
#include <algorithm>
#include <optional>
#include <span>

namespace {
constexpr int LongestSide = 4096;  // of any page
constexpr int SharedWidth = LongestSide, SharedHeight = LongestSide / 2;
constexpr int ShelfStep = 8;  // in which the heights of shelves differ
constexpr int Gutter = 1;     // repeats the outermost pixels, so that neighbours never shine through

// Rows of pictures of about the same height. What is given back is used again.
struct Shelf {
    struct Gap {
        int left, right;
    };
    int top, height;
    std::vector<Gap> gaps;

    bool Take(int width, int& left) {
        for (Gap& gap : gaps) {
            if (gap.right - gap.left < width) continue;
            left = std::exchange(gap.left, gap.left + width);
            return true;
        }
        return false;
    }
    void GiveBack(int left, int width) {
        auto next = gaps.begin();
        while (next != gaps.end() && next->right < left) ++next;
        if (next == gaps.end() || next->left > left + width) {
            gaps.insert(next, {left, left + width});
            return;
        }
        next->left = std::min(next->left, left);
        next->right = std::max(next->right, left + width);
        if (const auto after = next + 1; after != gaps.end() && after->left == next->right) {
            next->right = after->right;
            gaps.erase(after);
        }
    }
    bool IsEmpty(int width) const { return gaps.size() == 1 && gaps[0].left == 0 && gaps[0].right == width; }
};

struct AtlasPage {
    SDL_Texture* texture;
    int pageWidth, pageHeight;
    bool isShared;  // or made to measure for one large picture
    std::vector<Shelf> shelves = {};

    int Bottom() const { return shelves.empty() ? 0 : shelves.back().top + shelves.back().height; }
    bool Take(int width, int height, int& left, int& top) {
        const auto takeFrom = [&](Shelf& shelf) {
            top = shelf.top;
            return shelf.Take(width, left);
        };
        for (Shelf& shelf : shelves)
            if (shelf.height >= height && shelf.height <= height * 5 / 4 + 8 && takeFrom(shelf)) return true;
        if (const int room = pageHeight - Bottom(); height <= room && width <= pageWidth) {
            const int rounded = (height + ShelfStep - 1) / ShelfStep * ShelfStep;
            shelves.push_back({Bottom(), std::min(rounded, room), {{0, pageWidth}}});
            return takeFrom(shelves.back());
        }
        for (Shelf& shelf : shelves)
            if (shelf.height >= height && takeFrom(shelf)) return true;
        return false;
    }
    void GiveBack(const AtlasPlace& place) {
        for (Shelf& shelf : shelves)
            if (shelf.top == place.top) shelf.GiveBack(place.left, place.width);
        while (!shelves.empty() && shelves.back().IsEmpty(pageWidth)) shelves.pop_back();
    }
};

struct Pixel {
    unsigned char r, g, b, a;
};

// A picture on its way to the page, with room for its gutter.
struct Picture {
    Picture(int width, int height)
        : width(width),
          height(height),
          pixels(static_cast<size_t>(OuterWidth()) * static_cast<size_t>(OuterHeight())) {}
    int OuterWidth() const { return width + 2 * Gutter; }
    int OuterHeight() const { return height + 2 * Gutter; }
    Pixel* Row(int y) { return pixels.data() + (y + Gutter) * OuterWidth() + Gutter; }
    const Pixel* Row(int y) const { return const_cast<Picture*>(this)->Row(y); }

    void FillGutter() {
        for (int y = 0; y < height; ++y) {
            std::fill_n(Row(y) - Gutter, Gutter, Row(y)[0]);
            std::fill_n(Row(y) + width, Gutter, Row(y)[width - 1]);
        }
        for (int beyond = 1; beyond <= Gutter; ++beyond) {
            std::copy_n(Row(0) - Gutter, OuterWidth(), Row(-beyond) - Gutter);
            std::copy_n(Row(height - 1) - Gutter, OuterWidth(), Row(height - 1 + beyond) - Gutter);
        }
    }

    int width, height;
    std::vector<Pixel> pixels;
};

SDL_Renderer* atlasRenderer;
std::vector<AtlasPage> atlasPages;
int opening = 0;
}

static void Apply(Look look, Pixel& pixel) {
    const float light = (0.3f * pixel.r + 0.5f * pixel.g + 0.2f * pixel.b) / 255;
    if (look == Look::Grey) {  // a little violet, as all shadows are
        pixel.r = pixel.g = static_cast<unsigned char>(225 * light);
        pixel.b = static_cast<unsigned char>(245 * light);
    } else {
        pixel = {255, 255, 255, static_cast<unsigned char>(pixel.a * SmoothStep(0.12f, 0.42f, light))};
    }
}

static Picture Seen(const Sprite::Pixels& straight, Look look) {
    Picture seen(straight.width, straight.height);
    const unsigned char* part = straight.rgba.data();
    for (int y = 0; y < seen.height; ++y)
        for (Pixel& pixel : std::span(seen.Row(y), static_cast<size_t>(seen.width))) {
            pixel = {part[0], part[1], part[2], part[3]};
            part += 4;
            if (look != Look::Normal) Apply(look, pixel);
            if (pixel.a == 255) continue;
            for (unsigned char* colour : {&pixel.r, &pixel.g, &pixel.b})
                *colour = static_cast<unsigned char>((*colour * pixel.a + 127) / 255);
        }
    return seen;
}

static Picture Halved(const Picture& whole) {
    Picture half((whole.width + 1) / 2, (whole.height + 1) / 2);
    for (int y = 0; y < half.height; ++y) {
        const Pixel *upper = whole.Row(2 * y), *lower = whole.Row(std::min(2 * y + 1, whole.height - 1));
        for (int x = 0; x < half.width; ++x) {
            const int left = 2 * x, right = std::min(left + 1, whole.width - 1);
            const auto mean = [&](unsigned char Pixel::* part) {
                return static_cast<unsigned char>(
                    (upper[left].*part + upper[right].*part + lower[left].*part + lower[right].*part + 2) / 4);
            };
            half.Row(y)[x] = {mean(&Pixel::r), mean(&Pixel::g), mean(&Pixel::b), mean(&Pixel::a)};
        }
    }
    return half;
}

// None when there is no room.
static std::optional<AtlasPlace> PutOn(size_t number, const Picture& picture) {
    AtlasPage& page = atlasPages[number];
    AtlasPlace place{.page = static_cast<int>(number), .width = picture.OuterWidth(), .height = picture.OuterHeight()};
    if (!page.Take(place.width, place.height, place.left, place.top)) return {};
    const SDL_Rect area{place.left, place.top, place.width, place.height};
    SDL_UpdateTexture(page.texture, &area, picture.pixels.data(), place.width * 4);
    return place;
}

static SDL_BlendMode Premultiplied() {
    const auto from = SDL_BLENDFACTOR_ONE, onto = SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    return SDL_ComposeCustomBlendMode(from, onto, SDL_BLENDOPERATION_ADD, from, onto, SDL_BLENDOPERATION_ADD);
}

bool Atlas::CanBeDrawnBy(SDL_Renderer* renderer) {
    const bool canBlend = SDL_SetRenderDrawBlendMode(renderer, Premultiplied()) == 0;
    SDL_SetRenderDrawBlendMode(renderer, SDL_BLENDMODE_NONE);
    return canBlend;
}

static void AddPage(int width, int height, bool isShared) {
    SDL_Texture* const texture =
        SDL_CreateTexture(atlasRenderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!texture) Log::Error("the display has no room for pictures: ", SDL_GetError());
    SDL_SetTextureBlendMode(texture, Premultiplied());
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);

    Picture white(1, 1);
    std::ranges::fill(white.pixels, Pixel{255, 255, 255, 255});
    atlasPages.push_back({texture, width, height, isShared});
    PutOn(atlasPages.size() - 1, white);  // the first one lies in the corner
}

// A backdrop would leave most of a shared page's shelf empty.
static AtlasPlace Put(const Picture& picture) {
    const int width = picture.OuterWidth(), height = picture.OuterHeight();
    const bool isLarge = height > SharedHeight / 3;
    for (size_t page = 0;; ++page) {
        if (page == atlasPages.size() && isLarge) AddPage(width, ShelfStep + height, false);
        if (page == atlasPages.size()) AddPage(SharedWidth, SharedHeight, true);
        if (atlasPages[page].isShared == isLarge) continue;
        if (const auto place = PutOn(page, picture)) return *place;
    }
}

// Halved so often, and as often as it takes to fit on a page.
static AtlasPlace Place(const Sprite& sprite, Look look, int halvings) {
    Picture picture = Seen(sprite.Read(), look);
    float width = static_cast<float>(picture.width), height = static_cast<float>(picture.height);
    for (; halvings > 0 || std::max(picture.OuterWidth(), ShelfStep + picture.OuterHeight()) > LongestSide;
         --halvings) {
        picture = Halved(picture);
        width /= 2;
        height /= 2;
    }
    picture.FillGutter();
    AtlasPlace place = Put(picture);
    const AtlasPage& page = atlasPages[static_cast<size_t>(place.page)];
    const float left = static_cast<float>(place.left + Gutter), top = static_cast<float>(place.top + Gutter);
    const float across = static_cast<float>(page.pageWidth), down = static_cast<float>(page.pageHeight);
    place.share = {left / across, (top + height) / down, (left + width) / across, top / down};
    return place;
}

AtlasPlaces::~AtlasPlaces() {
    if (opening != ::opening) return;
    for (const auto& sizes : places)
        for (const AtlasPlace& place : sizes)
            if (place.page >= 0) atlasPages[static_cast<size_t>(place.page)].GiveBack(place);
}

void Atlas::Open(SDL_Renderer* renderer) {
    atlasRenderer = renderer;
    ++opening;
    AddPage(SharedWidth, SharedHeight, true);
}
void Atlas::Close() {
    for (const AtlasPage& page : atlasPages) SDL_DestroyTexture(page.texture);
    atlasPages.clear();
    atlasRenderer = nullptr;
    ++opening;
}

const AtlasPlace& Atlas::Find(const Sprite& sprite, Look look, int halvings) {
    static const AtlasPlace nowhere;
    if (!atlasRenderer) return nowhere;
    if (!sprite._places || sprite._places->opening != opening) {
        sprite._places = std::make_unique<AtlasPlaces>();
        sprite._places->opening = opening;
    }
    AtlasPlace& place = sprite._places->places[static_cast<int>(look)][halvings];
    if (place.page < 0) place = Place(sprite, look, halvings);
    return place;
}

SDL_Texture* Atlas::Texture(int page) { return atlasPages[static_cast<size_t>(page)].texture; }
Vector Atlas::WhitePlace() { return {0, 0}; }  // a page ends as its edge does, whatever its size
