#include "render/Atlas.h"
#include "base/Log.h"
#include <SDL.h>
#include <algorithm>

namespace {
// The gutter repeats the outermost pixels, so that neighbours never shine through.
constexpr int PageSize = 4096, WhiteSize = 4, Gutter = 1;

// Rows of pictures of about the same height. What is given back is used again.
struct Shelf {
    struct Gap {
        int left, right;
    };
    int top, height;
    std::vector<Gap> gaps{{0, PageSize}};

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
    bool IsEmpty() const { return gaps.size() == 1 && gaps[0].left == 0 && gaps[0].right == PageSize; }
};

struct AtlasPage {
    SDL_Texture* texture;
    std::vector<Shelf> shelves = {};

    int Bottom() const { return shelves.empty() ? 0 : shelves.back().top + shelves.back().height; }
    bool Take(int width, int height, int& left, int& top) {
        const auto takeFrom = [&](Shelf& shelf) {
            top = shelf.top;
            return shelf.Take(width, left);
        };
        for (Shelf& shelf : shelves)
            if (shelf.height >= height && shelf.height <= height * 5 / 4 + 8 && takeFrom(shelf)) return true;
        if (Bottom() + height <= PageSize)
            return takeFrom(shelves.emplace_back(Bottom(), std::min((height + 7) / 8 * 8, PageSize - Bottom())));
        for (Shelf& shelf : shelves)
            if (shelf.height >= height && takeFrom(shelf)) return true;
        return false;
    }
    void GiveBack(const AtlasPlace& place) {
        for (Shelf& shelf : shelves)
            if (shelf.top == place.top) shelf.GiveBack(place.left, place.width);
        while (!shelves.empty() && shelves.back().IsEmpty()) shelves.pop_back();
    }
};

struct Pixel {
    unsigned char r, g, b, a;
};

// A picture on its way to the page.
struct Picture {
    Picture(int width, int height)
        : width(width), height(height), pixels(static_cast<size_t>(width) * static_cast<size_t>(height)) {}
    Pixel* Row(int y) { return &pixels[static_cast<size_t>(y) * static_cast<size_t>(width)]; }
    const Pixel* Row(int y) const { return const_cast<Picture*>(this)->Row(y); }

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
    for (Pixel& pixel : seen.pixels) {
        pixel = {part[0], part[1], part[2], part[3]};
        part += 4;
        if (look != Look::Normal) Apply(look, pixel);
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

static Picture WithGutter(const Picture& bare) {
    Picture framed(bare.width + 2 * Gutter, bare.height + 2 * Gutter);
    for (int y = 0; y < framed.height; ++y) {
        const Pixel* from = bare.Row(std::clamp(y - Gutter, 0, bare.height - 1));
        for (int x = 0; x < framed.width; ++x) framed.Row(y)[x] = from[std::clamp(x - Gutter, 0, bare.width - 1)];
    }
    return framed;
}

static void Upload(const AtlasPage& page, const Picture& picture, int left, int top) {
    const SDL_Rect area{left, top, picture.width, picture.height};
    SDL_UpdateTexture(page.texture, &area, picture.pixels.data(), picture.width * 4);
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

static AtlasPage& AddPage() {
    AtlasPage& page = atlasPages.emplace_back(
        SDL_CreateTexture(atlasRenderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, PageSize, PageSize));
    if (!page.texture) Log::Error("the display has no room for pictures: ", SDL_GetError());
    SDL_SetTextureBlendMode(page.texture, Premultiplied());
    SDL_SetTextureScaleMode(page.texture, SDL_ScaleModeLinear);

    int left, top;
    page.Take(WhiteSize, WhiteSize, left, top);  // the first one lies in the corner
    Picture white(WhiteSize, WhiteSize);
    std::ranges::fill(white.pixels, Pixel{255, 255, 255, 255});
    Upload(page, white, left, top);
    return page;
}

static AtlasPlace Put(const Picture& picture) {
    AtlasPlace place{.page = 0, .width = picture.width, .height = picture.height};
    for (;; ++place.page) {
        AtlasPage& page = static_cast<size_t>(place.page) < atlasPages.size()
                              ? atlasPages[static_cast<size_t>(place.page)]
                              : AddPage();
        if (!page.Take(picture.width, picture.height, place.left, place.top)) continue;
        Upload(page, picture, place.left, place.top);
        return place;
    }
}

// Halved so often, and as often as it takes to fit on a page.
static AtlasPlace Place(const Sprite& sprite, Look look, int halvings) {
    Picture picture = Seen(sprite.Read(), look);
    float width = static_cast<float>(picture.width), height = static_cast<float>(picture.height);
    for (; halvings > 0 || std::max(picture.width, picture.height) > PageSize - WhiteSize - 2 * Gutter; --halvings) {
        picture = Halved(picture);
        width /= 2;
        height /= 2;
    }
    AtlasPlace place = Put(WithGutter(picture));
    const float left = static_cast<float>(place.left + Gutter), top = static_cast<float>(place.top + Gutter);
    place.share = {left / PageSize, (top + height) / PageSize, (left + width) / PageSize, top / PageSize};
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
    AddPage();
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
Vector Atlas::WhitePlace() { return {WhiteSize / 2.f / PageSize, WhiteSize / 2.f / PageSize}; }
