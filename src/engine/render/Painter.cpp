/*
 * Collects the shapes of a picture as triangles in screen coordinates and hands them to SDL in as
 * few calls as their order allows. Begin empties everything, the drawing methods add to it, and
 * Send passes it on. Sprites and meshes become corners with colours and places on an atlas page;
 * Impl::Add drops or clips them and appends them to a batch, a new one starting when the page
 * changes. Placements, tints and clips are stacks that act on what is drawn after them, so each
 * push needs its pop in reverse order.
 */
#include "render/Painter.h"
#include "render/Atlas.h"
#include "render/Camera.h"
#include <SDL.h>
#include <algorithm>
#include <array>
#include <optional>

// Pictures that are shown smaller than this are taken from the next half size.
constexpr float SmallestShrinking = 0.55f;

namespace {
// A line on the screen; what has a positive depth is inside.
struct ClipEdge {
    // x and y stand at a right angle to the line but aren't of length 1, so a depth tells the side
    // and compares with others of the same edge, but is no distance in pixels.
    float x, y, offset;
    float Depth(const SDL_Vertex& point) const { return x * point.position.x + y * point.position.y - offset; }
};

// Where shares of a sprite lie on its page.
struct Source {
    // The place on the page includes the margin around the sprite. With a sprite 100 wide and a
    // margin of 10, share 0 lies at 10 / 120 of the place and share 1 at 110 / 120; shares beyond
    // 0 and 1 reach into the margin. The sprite must have a size, which the callers check.
    Source(const Sprite& sprite, Look look, int halvings) {
        const AtlasPlace& place = Atlas::Find(sprite, look, halvings);
        const Vector size = sprite.Size(), whole = size + Vector{2, 2} * sprite.Margin();
        const Vector margin{sprite.Margin() / whole.x, sprite.Margin() / whole.y};
        page = place.page;
        step = {place.share.Width() * size.x / whole.x, place.share.Height() * size.y / whole.y};
        start = place.share.At(margin);
    }
    SDL_FPoint operator()(Vector share) const { return {start.x + step.x * share.x, start.y + step.y * share.y}; }

    int page;
    Vector start, step;
};

// Compares only the box around the points, which must not be empty. A shape that passes a corner
// of the screen may be kept, but none that shows is dropped.
bool IsBesideScreen(std::span<const SDL_Vertex> points) {
    SDL_FPoint low = points[0].position, high = low;
    for (const auto& [place, colour, share] : points) {
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    return high.x <= 0 || low.x >= ScreenSize.x || high.y <= 0 || low.y >= ScreenSize.y;
}
}

struct Painter::Impl {
    struct View {
        Placement placement;
        float scale;  // pixels of the window for one unit
    };
    struct Batch {
        int page;
        size_t firstPoint, firstIndex;  // indices count from the batch's first point
    };
    std::vector<SDL_Vertex> points;
    std::vector<int> indices;
    std::vector<Batch> batches;
    std::vector<View> views;
    std::vector<Colour> tints;
    std::vector<ClipEdge> edges;           // four for each clip
    // These buffers stay between calls, so that their memory is used again.
    std::vector<SDL_Vertex> corners, cut;  // of a triangle while it is clipped
    std::vector<MeshPoint> meshPoints;
    std::vector<uint16_t> meshIndices;
    std::vector<SDL_Vertex> placed;
    bool isGlowing = false;

    // Plain shapes go on with the page in use and so start no batch of their own. This relies on
    // the white spot lying at the same place on every page.
    int PageForPlain() const { return batches.empty() ? 0 : batches.back().page; }

    // The colour parts are already multiplied by alpha: red 1 at alpha 0.5 becomes 128 with an
    // alpha of 128. Glowing keeps the parts but sets alpha to 0, so that blending made for such
    // colours adds the light and doesn't cover what is behind.
    SDL_Color ColourOf(Colour colour) const {
        const Colour shown = colour * tints.back();
        const float alpha = std::clamp(shown.a, 0.f, 1.f) * 255;
        const auto part = [alpha](float value) {
            return static_cast<Uint8>(std::clamp(value, 0.f, 1.f) * alpha + 0.5f);
        };
        return {part(shown.r), part(shown.g), part(shown.b), isGlowing ? Uint8(0) : static_cast<Uint8>(alpha + 0.5f)};
    }
    SDL_FPoint OnScreen(Vector place) const {
        const Vector screen = views.back().placement(place);
        return {screen.x, screen.y};
    }

    // Only the last batch is compared. Joining an earlier one of the same page would change what
    // covers what.
    void Begin(int page) {
        if (batches.empty() || batches.back().page != page) batches.push_back({page, points.size(), indices.size()});
    }

    // Tests the whole shape first: outside any one edge it is dropped, inside all of them it is
    // added as it is, and only the rest is cut triangle by triangle. The triangles need three
    // indices each.
    void Add(int page, std::span<const SDL_Vertex> added, std::span<const uint16_t> triangles) {
        if (IsBesideScreen(added)) return;
        bool isCut = false;
        for (const ClipEdge& edge : edges) {
            // A point on the edge counts as outside, as it does in AddCut.
            const auto outside =
                std::ranges::count_if(added, [&edge](const SDL_Vertex& point) { return edge.Depth(point) <= 0; });
            if (outside == static_cast<std::ptrdiff_t>(added.size())) return;
            isCut |= outside > 0;
        }
        // Comes after the tests, so that a dropped shape starts no batch, and before the indices,
        // which count from the batch's first point.
        Begin(page);
        if (isCut) {
            for (size_t i = 0; i < triangles.size(); i += 3)
                AddCut({added[triangles[i]], added[triangles[i + 1]], added[triangles[i + 2]]});
            return;
        }
        // If the batch began at point 100 and there are 112 now, the new shape starts at 12 and
        // its corner 2 gets index 14.
        const int first = static_cast<int>(points.size() - batches.back().firstPoint);
        points.insert(points.end(), added.begin(), added.end());
        for (const uint16_t index : triangles) indices.push_back(first + index);
    }

    // Cuts the triangle by one edge after another. Each cut keeps the corners inside and adds one
    // wherever a side crosses the edge, so a triangle may turn into a polygon with more corners.
    void AddCut(const std::array<SDL_Vertex, 3>& triangle) {
        corners.assign(triangle.begin(), triangle.end());
        for (const ClipEdge& edge : edges) {
            if (corners.empty()) return;
            cut.clear();
            // Starting from the last corner includes the side that closes the polygon. The pointer
            // stays valid because the results go to the other buffer until the swap.
            const SDL_Vertex* last = &corners.back();
            for (const SDL_Vertex& corner : corners) {
                const float from = edge.Depth(*last), to = edge.Depth(corner);
                // One depth is above 0 and the other is not, so the difference can't be 0. From 3
                // to -1, the crossing lies at 3 / 4 of the way.
                if ((from > 0) != (to > 0)) cut.push_back(Between(*last, corner, from / (from - to)));
                if (to > 0) cut.push_back(corner);
                last = &corner;
            }
            std::swap(corners, cut);
        }
        const int first = static_cast<int>(points.size() - batches.back().firstPoint);
        points.insert(points.end(), corners.begin(), corners.end());
        // A polygon with corners 0 to 4 becomes the fan 0 1 2, 0 2 3 and 0 3 4. This works because
        // cutting a triangle by straight lines leaves no dents.
        for (int i = 2; i < static_cast<int>(corners.size()); ++i)
            indices.insert(indices.end(), {first, first + i - 1, first + i});
    }

    static SDL_Vertex Between(const SDL_Vertex& a, const SDL_Vertex& b, float share) {
        const auto part = [share](Uint8 from, Uint8 to) { return static_cast<Uint8>(Mixed(from, to, share) + 0.5f); };
        return {{Mixed(a.position.x, b.position.x, share), Mixed(a.position.y, b.position.y, share)},
                {part(a.color.r, b.color.r), part(a.color.g, b.color.g), part(a.color.b, b.color.b),
                 part(a.color.a, b.color.a)},
                {Mixed(a.tex_coord.x, b.tex_coord.x, share), Mixed(a.tex_coord.y, b.tex_coord.y, share)}};
    }

    // Each half size doubles the share that is left to shrink: 0.25 becomes 0.5 and then 1, which
    // makes two halvings, while 0.6 needs none. The smallest size there is sets the end.
    int HalvingsFor(float shrinking) const {
        int halvings = 0;
        for (; shrinking < SmallestShrinking && halvings < SizeCount - 1; shrinking *= 2) ++halvings;
        return halvings;
    }
};

// Begin fills the stacks, whose last entries are read without asking whether there are any.
Painter::Painter() : _impl(std::make_unique<Impl>()) { Begin(1); }
Painter::~Painter() = default;

// Also drops whatever was pushed and not popped. The sharpness is how many pixels of the window
// one unit takes.
void Painter::Begin(float sharpness) {
    _impl->points.clear();
    _impl->indices.clear();
    _impl->batches.clear();
    _impl->views = {{{{0, ScreenSize.y}, {1, 0}, {0, -1}}, sharpness}};  // upward from the lower left corner
    _impl->tints = {White};
    _impl->edges.clear();
    _impl->isGlowing = false;
}

void Painter::Send(SDL_Renderer* renderer) const {
    const auto& [points, indices, batches] = std::tie(_impl->points, _impl->indices, _impl->batches);
    for (size_t i = 0; i < batches.size(); ++i) {
        const auto& [page, firstPoint, firstIndex] = batches[i];
        // A batch ends where the next one begins, and the last one at the end of the lists.
        const Impl::Batch next =
            i + 1 < batches.size() ? batches[i + 1] : Impl::Batch{page, points.size(), indices.size()};
        SDL_RenderGeometry(renderer, Atlas::Texture(page), &points[firstPoint],
                           static_cast<int>(next.firstPoint - firstPoint), &indices[firstIndex],
                           static_cast<int>(next.firstIndex - firstIndex));
    }
}

size_t Painter::TriangleCount() const { return _impl->indices.size() / 3; }

void Painter::PushPlacement(const Placement& placement) {
    const Impl::View& outer = _impl->views.back();
    const Vector right = placement.right, up = placement.up;
    // The longer axis counts, so that a picture stretched in one direction is still taken sharp
    // enough: axes of length 2 and 1 double the scale.
    const float stretch = std::sqrt(std::max(right.x * right.x + right.y * right.y, up.x * up.x + up.y * up.y));
    // The stored placement already includes the outer ones, so the last entry alone leads to the
    // screen. The new view is complete before the vector grows, which may end the reference to the
    // outer one.
    _impl->views.push_back({outer.placement * placement, outer.scale * stretch});
}
void Painter::PopPlacement() { _impl->views.pop_back(); }
void Painter::PushTint(Colour tint) { _impl->tints.push_back(_impl->tints.back() * tint); }
void Painter::PopTint() { _impl->tints.pop_back(); }
// Not a stack: it holds for all later colours until it is set again or Begin clears it.
void Painter::SetGlowing(bool isGlowing) { _impl->isGlowing = isGlowing; }

// The sides are put on the screen with the placement of this moment, so later placements don't
// move the clip, and turned areas work too. Nested clips add their edges to the list, and only
// what is inside all of them is shown.
void Painter::PushClip(Area area) {
    const std::array<Vector, 4> shares{{{0, 0}, {1, 0}, {1, 1}, {0, 1}}};
    const SDL_FPoint middle = _impl->OnScreen(area.Middle());
    for (size_t i = 0; i < 4; ++i) {
        const SDL_FPoint from = _impl->OnScreen(area.At(shares[i])), to = _impl->OnScreen(area.At(shares[(i + 1) % 4]));
        ClipEdge edge{from.y - to.y, to.x - from.x, 0};
        edge.offset = edge.x * from.x + edge.y * from.y;
        // The middle must have a positive depth. For a lower side from (0, 100) to (100, 100) on
        // the screen, the edge is (0, 100) with offset 10000; a middle at (50, 50) gives only
        // 5000, so the signs are turned round.
        if (edge.x * middle.x + edge.y * middle.y < edge.offset) edge = {-edge.x, -edge.y, -edge.offset};  // mirrored
        _impl->edges.push_back(edge);
    }
}
void Painter::PopClip() { _impl->edges.resize(_impl->edges.size() - 4); }

// Corners go lower left, lower right, upper left, upper right; the two triangles share the side
// from 1 to 2.
static constexpr std::array<uint16_t, 6> QuadCorners{0, 1, 2, 2, 1, 3};

void Painter::Draw(const Sprite& sprite, Area area, Colour tint, Look look) {
    DrawPart(sprite, area, {0, 0, 1, 1}, tint, look);
}

// A shadow belongs to the outermost parts.
static void AddMargin(const Sprite& sprite, Area& area, Area& share) {
    // The unit is taken before anything moves, so both sides grow at the same scale. A sprite 100
    // wide with margin 10, shown 200 wide, grows by 0.1 in share and 20 in area on each side. A
    // part cut from the inside gets no margin there.
    const Vector margin{sprite.Margin() / sprite.Size().x, sprite.Margin() / sprite.Size().y},
        unit{area.Width() / share.Width(), area.Height() / share.Height()};
    if (share.left <= 0) {
        share.left -= margin.x;
        area.left -= margin.x * unit.x;
    }
    if (share.right >= 1) {
        share.right += margin.x;
        area.right += margin.x * unit.x;
    }
    if (share.bottom <= 0) {
        share.bottom -= margin.y;
        area.bottom -= margin.y * unit.y;
    }
    if (share.top >= 1) {
        share.top += margin.y;
        area.top += margin.y * unit.y;
    }
}

void Painter::DrawPart(const Sprite& sprite, Area area, Area share, Colour tint, Look look) {
    // Both are divisors further down.
    if (share.IsEmpty() || sprite.Size().x <= 0) return;
    if (sprite.Margin() > 0) AddMargin(sprite, area, share);
    // Pixels of the window for one of the sprite, judged by the width alone. A whole sprite of 100
    // on 50 units at scale 1 gives 0.5 and so the first half size. A mirrored area has a negative
    // width, hence the absolute value.
    const float shrinking = _impl->views.back().scale * std::abs(area.Width()) / (share.Width() * sprite.Size().x);
    const Source source(sprite, look, _impl->HalvingsFor(shrinking));
    const SDL_Color colour = _impl->ColourOf(tint);
    const std::array<SDL_Vertex, 4> corners{
        {{_impl->OnScreen({area.left, area.bottom}), colour, source({share.left, share.bottom})},
         {_impl->OnScreen({area.right, area.bottom}), colour, source({share.right, share.bottom})},
         {_impl->OnScreen({area.left, area.top}), colour, source({share.left, share.top})},
         {_impl->OnScreen({area.right, area.top}), colour, source({share.right, share.top})}}};
    _impl->Add(source.page, corners, QuadCorners);
}

// Draws nine parts: the corners keep their shape, the sides stretch in one direction and the
// middle in both.
void Painter::DrawSliced(const Sprite& sprite, Area area, Colour tint, Look look) {
    const Vector size = sprite.Size();
    if (size.x <= 0) return;
    const Area border = sprite.Border();
    // Borders that don't fit shrink together, by one factor for both directions: two of 20 on a
    // width of 30 give 0.75 and thus 15 each. The 1 prevents a division by zero without borders.
    const float shrinking = std::min({1.f, area.Width() / std::max(border.left + border.right, 1.f),
                                      area.Height() / std::max(border.bottom + border.top, 1.f)});
    const float margin = sprite.Margin(), shownMargin = margin * shrinking;
    const std::array<float, 4> xs{area.left - shownMargin, area.left + border.left * shrinking,
                                  area.right - border.right * shrinking, area.right + shownMargin};
    const std::array<float, 4> ys{area.bottom - shownMargin, area.bottom + border.bottom * shrinking,
                                  area.top - border.top * shrinking, area.top + shownMargin};
    // The same four lines as above, but in the sprite's own pixels. The outermost lie in the
    // margin, so that a shadow is drawn with the corners and sides.
    const std::array<float, 4> us{-margin, border.left, size.x - border.right, size.x + margin},
        vs{-margin, border.bottom, size.y - border.top, size.y + margin};

    // The corners decide the size of the picture; how far the middle is stretched plays no part.
    const Source source(sprite, look, _impl->HalvingsFor(_impl->views.back().scale * shrinking));
    const SDL_Color colour = _impl->ColourOf(tint);
    for (size_t row = 0; row < 3; ++row)
        for (size_t column = 0; column < 3; ++column) {
            std::array<SDL_Vertex, 4> corners;
            for (size_t i = 0; i < 4; ++i) {
                // The lowest bit of i chooses the column and the next one the row, which gives the
                // order that QuadCorners expects.
                const size_t x = column + i % 2, y = row + i / 2;
                corners[i] = {_impl->OnScreen({xs[x], ys[y]}), colour, source({us[x] / size.x, vs[y] / size.y})};
            }
            // Where the borders take up the whole area, the middle column or row has no extent and
            // is left out.
            if (xs[column] < xs[column + 1] && ys[row] < ys[row + 1]) _impl->Add(source.page, corners, QuadCorners);
        }
}

void Painter::Fill(Area area, Colour top, Colour bottom) {
    const std::array<MeshPoint, 4> corners{{{{area.left, area.bottom}, {}, bottom},
                                            {{area.right, area.bottom}, {}, bottom},
                                            {{area.left, area.top}, {}, top},
                                            {{area.right, area.top}, {}, top}}};
    Mesh(nullptr, corners, QuadCorners);
}

// Four points across: both edges fade out over one pixel, which makes them smooth.
void Painter::DrawLine(std::span<const Vector> points, float startWidth, float endWidth, Colour from, Colour to) {
    // A single point has no direction, and the share below divides by the number of points less
    // one.
    if (points.size() < 2) return;
    auto& corners = _impl->meshPoints;
    auto& triangles = _impl->meshIndices;
    corners.clear();
    triangles.clear();
    for (size_t i = 0; i < points.size(); ++i) {
        // The indices are held within the line, so the first and last points have a neighbour on
        // one side only.
        const Vector before = (points[i] - points[i > 0 ? i - 1 : 0]).Normalized(),
                     after = (points[std::min(i + 1, points.size() - 1)] - points[i]).Normalized();
        const Vector along = (before + after).Normalized(), across{-along.y, along.x};
        const float share = static_cast<float>(i) / static_cast<float>(points.size() - 1);
        const float bend = std::max({Dot(along, before), Dot(along, after), 0.5f});  // a corner is wider across
        // Half a pixel of the window to each side of the edge. It is never more than half the
        // line's width, or the inner points of a very thin line would change sides.
        const float half = Mixed(startWidth, endWidth, share) / 2 / bend,
                    fringe = std::min(0.5f / _impl->views.back().scale, half);
        const Colour colour = Mixed(from, to, share), nothing = colour.WithAlpha(0);
        // Joins this point's four corners, which are added just below, to the four before them. At
        // the second point there are 4 corners, so the first strip gets 0 1 4 and 4 1 5. With 16
        // bits an index can reach the corners of 16384 points.
        if (i > 0)
            for (int strip = 0; strip < 3; ++strip)
                for (const int corner : {-4, -3, 0, 0, -3, 1})
                    triangles.push_back(static_cast<uint16_t>(static_cast<int>(corners.size()) + strip + corner));
        corners.push_back({points[i] + across * (half + fringe), {}, nothing});
        corners.push_back({points[i] + across * (half - fringe), {}, colour});
        corners.push_back({points[i] - across * (half - fringe), {}, colour});
        corners.push_back({points[i] - across * (half + fringe), {}, nothing});
    }
    Mesh(nullptr, corners, triangles);
}

// Without a sprite the points are filled with their colours alone, and their shares are ignored.
// The triangles refer to the points by number.
void Painter::Mesh(const Sprite* sprite, std::span<const MeshPoint> points, std::span<const uint16_t> triangles,
                   Look look) {
    if (points.empty() || (sprite && sprite->Size().x <= 0)) return;
    auto& placed = _impl->placed;
    placed.clear();
    std::optional<Source> source;
    if (sprite) {
        // The scale is judged from the first point to the last, so these should lie far apart in
        // the mesh. If they are 50 units apart for 100 pixels of the sprite, at scale 1 the half
        // size is taken.
        const Vector across = points.back().place - points.front().place,
                     shown = points.back().share - points.front().share;
        const float pixels = std::hypot(shown.x * sprite->Size().x, shown.y * sprite->Size().y);
        source.emplace(*sprite, look,
                       _impl->HalvingsFor(_impl->views.back().scale * across.Length() / std::max(pixels, 1.f)));
    }
    const Vector white = Atlas::WhitePlace();
    for (const auto& [place, share, colour] : points)
        placed.push_back({_impl->OnScreen(place), _impl->ColourOf(colour),
                          source ? (*source)(share) : SDL_FPoint{white.x, white.y}});
    _impl->Add(source ? source->page : _impl->PageForPlain(), placed, triangles);
}
