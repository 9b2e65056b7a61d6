#include "render/Renderer.h"
#include "render/Sprite.h"
#include <algorithm>

constexpr float PixelsPerUnit = 100;  // of a sprite that has no other size

static std::vector<uint8_t> ranks;  // by the name's number

void SortingLayers::Set(std::vector<Name> backToFront) {
    ranks.clear();
    if (std::ranges::find(backToFront, Name("Default")) == backToFront.end())
        backToFront.insert(backToFront.begin(), "Default");
    for (size_t i = 0; i < backToFront.size(); ++i) {
        ranks.resize(std::max<size_t>(ranks.size(), backToFront[i].Index() + 1u));
        ranks[backToFront[i].Index()] = static_cast<uint8_t>(i);
    }
    ranks[0] = ranks[Name("Default").Index()];
}
int SortingLayers::Rank(Name layer) {
    return layer.Index() < ranks.size() ? ranks[layer.Index()] : ranks.empty() ? 0 : ranks[0];
}

void Renderer::Describe(Description& renderer) { renderer.Fields<&Renderer::layer, &Renderer::order>(); }
void SortingGroup::Describe(Description& group) { group.Fields<&SortingGroup::layer, &SortingGroup::order>(); }

void SpriteRenderer::Describe(Description& renderer) {
    Renderer::Describe(renderer);
    renderer.Fields<&SpriteRenderer::sprite, &SpriteRenderer::colour, &SpriteRenderer::size, &SpriteRenderer::pivot,
                    &SpriteRenderer::flash, &SpriteRenderer::fill, &SpriteRenderer::isGrey, &SpriteRenderer::isMirrored,
                    &SpriteRenderer::isSliced, &SpriteRenderer::isGlowing>();
}

Vector SpriteRenderer::Size() const {
    if (size.x > 0 && size.y > 0) return size;
    const Vector own = sprite ? sprite->Size() / PixelsPerUnit : Vector{1, 1};
    if (size.x > 0) return {size.x, own.y * size.x / own.x};
    if (size.y > 0) return {own.x * size.y / own.y, size.y};
    return own;
}

void SpriteRenderer::Draw(Painter& painter) const {
    if (!sprite) return;
    const Vector whole = Size();
    Area area{-whole.x * pivot.x, -whole.y * pivot.y, whole.x * (1 - pivot.x), whole.y * (1 - pivot.y)};
    if (isMirrored && !isSliced) std::swap(area.left, area.right);
    const auto draw = [&](Colour tint, Look look) {
        if (!isSliced)
            return painter.DrawPart(*sprite, {area.left, area.bottom, area.right, area.bottom + whole.y * fill},
                                    {0, 0, 1, fill}, tint, look);
        painter.PushPlacement({{}, Vector{1, 0} / PixelsPerUnit, Vector{0, 1} / PixelsPerUnit});
        painter.DrawSliced(*sprite,
                           {area.left * PixelsPerUnit, area.bottom * PixelsPerUnit, area.right * PixelsPerUnit,
                            area.top * PixelsPerUnit},
                           tint, look);
        painter.PopPlacement();
    };
    painter.SetGlowing(isGlowing);
    draw(colour, isGrey ? Look::Grey : Look::Normal);
    if (flash.a > 0) draw(flash.WithAlpha(flash.a * colour.a), Look::Light);
    painter.SetGlowing(false);
}

void LineRenderer::Describe(Description& renderer) {
    Renderer::Describe(renderer);
    renderer.Fields<&LineRenderer::points, &LineRenderer::width, &LineRenderer::from, &LineRenderer::to,
                    &LineRenderer::isGlowing>();
}
void LineRenderer::Draw(Painter& painter) const {
    painter.SetGlowing(isGlowing);
    painter.DrawLine(points, width, from, to);
    painter.SetGlowing(false);
}
