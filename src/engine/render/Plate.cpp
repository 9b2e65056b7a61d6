#include "render/Sprite.h"
#include <algorithm>

constexpr Colour ShadowColour = Colour::Hex(0x0D0622, 0.42f);

void Plate::Describe(Description& plate) {
    plate.FieldNamed<&Plate::_drawnSize>("size");
    plate.Fields<&Plate::_radius, &Plate::_top, &Plate::_bottom, &Plate::_inkColour, &Plate::_ink, &Plate::_rim,
                 &Plate::_lip, &Plate::_sheen, &Plate::_shadow, &Plate::_opacity, &Plate::_hollow, &Plate::_isSplit>();
}

static float Share(float value) { return std::clamp(value, 0.f, 1.f); }
// How far a point is outside of a rounded rectangle; y points down here, as in the picture.
static float Distance(Vector point, Area box, float radius) {
    const Vector middle = box.Middle(), outside{std::abs(point.x - middle.x) - box.Width() / 2 + radius,
                                                std::abs(point.y - middle.y) - box.Height() / 2 + radius};
    return std::min(std::max(outside.x, outside.y), 0.f) +
           std::hypot(std::max(outside.x, 0.f), std::max(outside.y, 0.f)) - radius;
}
static float Coverage(float distance) { return Share(0.5f - distance); }

static Colour Over(Colour front, Colour back) {
    const float alpha = front.a + back.a * (1 - front.a);
    return alpha > 0 ? Mixed(back, front, front.a / alpha).WithAlpha(alpha) : Clear;
}

Colour Plate::ColourAt(Vector point) const {
    const Area outside{0, 0, _drawnSize.x, _drawnSize.y}, inside = outside.Grown(-_ink);
    const float distance = Distance(point, outside, _radius), depth = distance + _ink, height = inside.Height() - _lip;
    const float down = Share((point.y - _ink) / height);

    Colour body = _isSplit ? (down < 0.46f ? _top : _bottom) : Mixed(_top, _bottom, down);
    if (_sheen > 0) {
        const Area upper{inside.left + 5, inside.bottom + 5, inside.right - 5, inside.bottom + 5 + height * 0.46f};
        body = Mixed(body, White,
                     _sheen * Coverage(Distance(point, upper, std::clamp(_radius - _ink - 5, 3.f, height * 0.23f))));
    }
    body = Mixed(body, White, _rim * Share(1.5f - std::abs(depth + 2)) * (1 - SmoothStep(0, 0.55f, down)));
    if (_lip > 0) {
        const Area above{inside.left, inside.bottom, inside.right, inside.top - _lip};
        body = Mixed(Mixed(_bottom, _inkColour, 0.3f), body,
                     Coverage(Distance(point, above, std::max(_radius - _ink, 2.f))));
    } else if (_hollow > 0) {
        const float shaded = Distance(point - Vector{0, 7}, inside, std::max(_radius - _ink, 2.f));
        body = Mixed(body, _inkColour, _hollow * SmoothStep(-7, 1, shaded));
        body = Mixed(body, White, 0.25f * Share(1.6f - std::abs(depth + 1.2f)) * SmoothStep(0.7f, 1, down));
    } else if (!_isSplit) {
        body = Mixed(body, _inkColour, 0.25f * Share(1.8f - std::abs(depth + 2)) * SmoothStep(0.6f, 1, down));
    }
    return Mixed(_inkColour, body, Coverage(depth)).WithAlpha(_opacity * Coverage(distance));
}

void Plate::OnLoad() {
    const float side = std::max(_radius, _ink + 6);
    SetMeasures(_drawnSize, {side, side + _lip, side, side}, std::ceil(_shadow * 1.8f));
}

Sprite::Pixels Plate::Make() const {
    const Area shadow{2, _shadow * 0.8f, _drawnSize.x - 2, _drawnSize.y + _shadow * 0.8f};
    const float margin = Margin();
    Pixels pixels{static_cast<int>(_drawnSize.x + 2 * margin), static_cast<int>(_drawnSize.y + 2 * margin), {}};
    pixels.rgba.reserve(static_cast<size_t>(pixels.width * pixels.height) * 4);

    // Both sides are alike, and so is all that lies between them.
    const int side = std::min(static_cast<int>(margin + Border().left) + 1, (pixels.width + 1) / 2);
    std::vector<unsigned char> row(static_cast<size_t>(side) * 4);
    for (int y = 0; y < pixels.height; ++y) {
        for (int x = 0; x < side; ++x) {
            const Vector point{static_cast<float>(x) + 0.5f - margin, static_cast<float>(y) + 0.5f - margin};
            const float dark = _shadow > 0 ? 1 - SmoothStep(-_shadow, _shadow, Distance(point, shadow, _radius)) : 0;
            const Colour colour = Over(ColourAt(point), ShadowColour.WithAlpha(ShadowColour.a * dark));
            const float parts[] = {colour.r, colour.g, colour.b, colour.a};
            for (size_t part = 0; part < 4; ++part)
                row[static_cast<size_t>(x) * 4 + part] = static_cast<unsigned char>(parts[part] * 255 + 0.5f);
        }
        for (int x = 0; x < pixels.width; ++x) {
            const auto pixel = row.begin() + 4 * std::min({x, pixels.width - 1 - x, side - 1});
            pixels.rgba.insert(pixels.rgba.end(), pixel, pixel + 4);
        }
    }
    return pixels;
}
