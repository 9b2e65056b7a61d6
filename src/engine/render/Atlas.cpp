#include "render/Atlas.h"
#include <SDL.h>
#include <algorithm>

namespace {
constexpr int PageSize = 4096, WhiteSize = 4, Gutter = 1;    // the gutter repeats the outermost pixels, so that neighbours never shine through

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
        if (next == gaps.end() || next->left > left + width) return void(gaps.insert(next, {left, left + width}));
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
        const auto takeFrom = [&](Shelf& shelf) { return top = shelf.top, shelf.Take(width, left); };
        for (Shelf& shelf : shelves)
            if (shelf.height >= height && shelf.height <= height * 5 / 4 + 8 && takeFrom(shelf)) return true;
        if (Bottom() + height <= PageSize) return takeFrom(shelves.emplace_back(Bottom(), std::min((height + 7) / 8 * 8, PageSize - Bottom())));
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

// A picture on its way to the page: premultiplied, with a gutter around it when it is ready.
struct Picture {
    int width, height;
    std::vector<unsigned char> rgba;
    const unsigned char* At(int x, int y) const { return &rgba[4 * (static_cast<size_t>(std::clamp(y, 0, height - 1)) * static_cast<size_t>(width) + static_cast<size_t>(std::clamp(x, 0, width - 1)))]; }
};

SDL_Renderer* atlasRenderer;
std::vector<AtlasPage> atlasPages;
int opening = 0;
}

static Picture Seen(const Sprite::Pixels& pixels, Look look) {
    Picture seen{pixels.width, pixels.height, pixels.rgba};
    for (size_t i = 0; i < seen.rgba.size(); i += 4) {
        unsigned char* const pixel = &seen.rgba[i];
        const float light = (0.3f * pixel[0] + 0.5f * pixel[1] + 0.2f * pixel[2]) / 255;
        if (look == Look::Grey)    // a little violet, as all shadows are
            for (int part = 0; part < 3; ++part) pixel[part] = static_cast<unsigned char>((part == 2 ? 245 : 225) * light);
        if (look == Look::Light) {
            pixel[0] = pixel[1] = pixel[2] = 255;
            pixel[3] = static_cast<unsigned char>(pixel[3] * SmoothStep(0.12f, 0.42f, light));
        }
        for (int part = 0; part < 3; ++part) pixel[part] = static_cast<unsigned char>((pixel[part] * pixel[3] + 127) / 255);
    }
    return seen;
}

static Picture Halved(const Picture& whole) {
    Picture half{(whole.width + 1) / 2, (whole.height + 1) / 2, {}};
    half.rgba.reserve(static_cast<size_t>(half.width * half.height) * 4);
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x)
            for (int part = 0; part < 4; ++part) {
                const int sum = whole.At(2 * x, 2 * y)[part] + whole.At(2 * x + 1, 2 * y)[part] + whole.At(2 * x, 2 * y + 1)[part] + whole.At(2 * x + 1, 2 * y + 1)[part];
                half.rgba.push_back(static_cast<unsigned char>((sum + 2) / 4));
            }
    return half;
}

static Picture WithGutter(const Picture& bare) {
    Picture framed{bare.width + 2 * Gutter, bare.height + 2 * Gutter, {}};
    framed.rgba.reserve(static_cast<size_t>(framed.width * framed.height) * 4);
    for (int y = -Gutter; y < bare.height + Gutter; ++y)
        for (int x = -Gutter; x < bare.width + Gutter; ++x) framed.rgba.insert(framed.rgba.end(), bare.At(x, y), bare.At(x, y) + 4);
    return framed;
}

static void Upload(const AtlasPage& page, const Picture& picture, int left, int top) {
    const SDL_Rect area{left, top, picture.width, picture.height};
    SDL_UpdateTexture(page.texture, &area, picture.rgba.data(), picture.width * 4);
}

static AtlasPage& AddPage() {
    AtlasPage& page = atlasPages.emplace_back(SDL_CreateTexture(atlasRenderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, PageSize, PageSize));
    const auto from = SDL_BLENDFACTOR_ONE, onto = SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    SDL_SetTextureBlendMode(page.texture, SDL_ComposeCustomBlendMode(from, onto, SDL_BLENDOPERATION_ADD, from, onto, SDL_BLENDOPERATION_ADD));
    SDL_SetTextureScaleMode(page.texture, SDL_ScaleModeLinear);

    int left, top;
    page.Take(WhiteSize, WhiteSize, left, top);    // the first one lies in the corner
    Upload(page, {WhiteSize, WhiteSize, std::vector<unsigned char>(WhiteSize * WhiteSize * 4, 255)}, left, top);
    return page;
}

static AtlasPlace Put(const Picture& picture) {
    AtlasPlace place{.page = 0, .width = picture.width, .height = picture.height};
    for (;; ++place.page) {
        AtlasPage& page = static_cast<size_t>(place.page) < atlasPages.size() ? atlasPages[static_cast<size_t>(place.page)] : AddPage();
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
        width /= 2, height /= 2;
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
