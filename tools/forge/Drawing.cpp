/*
 * Draws a picture in a fixed order: ground, litter, plants with their shadows, haze, the drawing's
 * own layers, then the variant's. Each copy of a layer becomes a Placed, which tells how far a
 * point lies from the shape's contour; that distance decides both how strongly a pixel is covered
 * and which colour it gets. Pixels hold colours already multiplied by their alpha, and each layer
 * is blended over what is there, so the order matters. Points have y upwards from the picture's
 * middle; EachPixel translates them to rows and columns.
 */
#include "Drawing.h"
#include <cmath>
#include <random>
#include <stdexcept>

void Layer::Describe(Description& layer) {
    layer.Fields<&Layer::shape, &Layer::at, &Layer::size, &Layer::radius, &Layer::points, &Layer::width, &Layer::rays,
                 &Layer::inner, &Layer::picture, &Layer::turn, &Layer::frame, &Layer::copies, &Layer::step,
                 &Layer::spin, &Layer::top, &Layer::bottom, &Layer::tube, &Layer::isGlass, &Layer::ink, &Layer::rim,
                 &Layer::lip, &Layer::hollow, &Layer::soft, &Layer::fades, &Layer::opacity>();
}
void Drawing::Variant::Describe(Description& variant) {
    variant.Fields<&Variant::colour, &Variant::turn, &Variant::layers>();
}
void Drawing::Litter::Describe(Description& litter) {
    litter.Fields<&Litter::thrown, &Litter::isOnRoad, &Litter::layers>();
}
void Drawing::Plant::Describe(Description& plant) { plant.Fields<&Plant::picture, &Plant::at, &Plant::width>(); }
void Drawing::Describe(Description& drawing) {
    drawing.Fields<&Drawing::size, &Drawing::ground, &Drawing::litter, &Drawing::plants, &Drawing::layers,
                   &Drawing::variants>();
}

namespace {
constexpr Colour ink = Colour::Hex(0x1B1036);

// Shades are worked out from main; other names are parsed as a fixed colour, and one that can't be
// parsed throws. With a red of 1 in main, deep gives 1 - 0.34 * 0.55 = 0.813.
Colour Toned(const std::string& name, Colour main) {
    const Colour deep{main.r * 0.66f, main.g * 0.5f, main.b * 0.62f + 0.03f};
    if (name == "main") return main;
    if (name == "light") return Mixed(main, White, 0.34f);
    if (name == "deep") return Mixed(main, deep, 0.55f);
    if (name == "dark") return Mixed(deep, Colour::Hex(0x1E1450), 0.5f);
    if (Colour colour; Colour::Parse(name, colour)) return colour;
    throw std::runtime_error(Text("'", name, "' is no colour"));
}

float Share(float value) { return std::clamp(value, 0.f, 1.f); }

// Clamping the share to 0 to 1 measures past an end to the end itself: from (0, 0) to (10, 0), the
// point (13, 4) is 5 away. The 0.001 avoids a division by zero when both ends coincide.
float DistanceToLine(Vector point, Vector from, Vector to) {
    const Vector along = to - from;
    return (point - from - along * Share(Dot(point - from, along) / std::max(along.SquaredLength(), 0.001f))).Length();
}

float DistanceToPolygon(Vector point, const std::vector<Vector>& corners) {
    float distance = 1e9f;
    bool isInside = false;
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vector a = corners[i], b = corners[(i + 1) % corners.size()];
        distance = std::min(distance, DistanceToLine(point, a, b));
        // A ray to the right that crosses an odd number of edges starts inside. The first test
        // also rules out level edges, so b.y - a.y isn't 0 in the division.
        if ((a.y > point.y) != (b.y > point.y) && point.x < (b.x - a.x) * (point.y - a.y) / (b.y - a.y) + a.x)
            isInside = !isInside;
    }
    return isInside ? -distance : distance;
}

std::vector<Vector> StarCorners(const Layer& star) {
    std::vector<Vector> corners;
    const float apart = 180 / static_cast<float>(star.rays);
    for (int i = 0; i < 2 * star.rays; ++i)
        corners.push_back(Turned({0, i % 2 ? star.inner : star.radius}, apart * static_cast<float>(i)));
    return corners;
}

// A layer's shape at its place in the picture.
class Placed {
public:
    // The variant's turn moves the place about the picture's middle and turns the shape too; spin
    // turns the shape only where it stands.
    Placed(const Layer& layer, Vector at, float turn, float spin)
        : _layer(layer),
          _at(Turned(at, turn)),
          _turn(layer.turn + turn + spin),
          _corners(layer.shape == Layer::Shape::Star ? StarCorners(layer) : layer.points) {
        Vector half = layer.size / 2;
        if (half.x == 0) half = {layer.radius, layer.radius};
        for (const Vector corner : _corners) {
            const float margin = layer.shape == Layer::Shape::Polygon ? layer.radius : layer.width / 2;
            half = {std::max(half.x, std::abs(corner.x) + margin), std::max(half.y, std::abs(corner.y) + margin)};
        }
        _thickness = layer.frame > 0 ? layer.frame / 2 : layer.width > 0 ? layer.width / 2 : std::min(half.x, half.y);
        _reach = std::max(half.x, half.y);
        // Half the box around the turned shape. The other two corners mirror these, so their
        // absolute values are the same. A box of 100 by 20 turned by 90 degrees reaches 10
        // sideways and 50 up.
        for (const float x : {-half.x, half.x}) {
            const Vector corner = Turned({x, half.y}, _turn);
            _half = {std::max(_half.x, std::abs(corner.x)), std::max(_half.y, std::abs(corner.y))};
        }
        _half += {layer.frame / 2, layer.frame / 2};
    }

    Vector Own(Vector point) const { return Turned(point - _at, -_turn); }  // in the shape's own coordinates
    float Distance(Vector point) const {                                    // negative inside
        const float distance = ToContour(Own(point));
        // A frame lies on both sides of the contour: with one of 10, a point 3 inside has the
        // distance 3 - 5 = -2.
        return _layer.frame > 0 ? std::abs(distance) - _layer.frame / 2 : distance;
    }
    // As if it were a pipe: 0 in its middle, 1 at its edge. A box is a pipe that lies on its side, anything else
    // follows its contour.
    float Across(Vector point, float distance) const {
        if (IsBar()) return Share(std::abs(Own(point).y) / (_layer.size.y / 2 - _layer.ink));
        // Gives 1 where the outline begins, at a distance of -ink, and 0 at -_thickness.
        return Share(1 + (distance + _layer.ink) / (_thickness - _layer.ink));
    }
    Vector Outwards(Vector point) const {
        if (IsBar()) return Turned({0, Own(point).y > 0 ? 1.f : -1.f}, _turn);
        return Vector{Distance(point + Vector{1}) - Distance(point - Vector{1}),
                      Distance(point + Vector{0, 1}) - Distance(point - Vector{0, 1})} /
               2;
    }
    // 0 at the upper edge, 1 at the lower one.
    float Down(Vector point) const { return Share((_at.y + _half.y - point.y) / (2 * _half.y)); }
    float Nearness(Vector point) const { return Share(1 - (point - _at).Length() / _reach); }
    Vector Low() const { return _at - _half; }
    Vector High() const { return _at + _half; }

private:
    bool IsBar() const { return _layer.shape == Layer::Shape::Box && _layer.frame == 0; }
    float ToContour(Vector point) const {
        switch (_layer.shape) {
        case Layer::Shape::Disc: return point.Length() - _layer.radius;
        case Layer::Shape::Oval: {
            const Vector half = _layer.size / 2;
            // An oval has no simple exact distance, so the scaled radius is divided by its
            // steepness. With halves of 20 and 10, the point (30, 0) gives 1.5 * 0.5 / 0.075 = 10.
            // The middle has no steepness and takes the smaller half.
            const float far = std::hypot(point.x / half.x, point.y / half.y),
                        steepness = std::hypot(point.x / half.x / half.x, point.y / half.y / half.y);
            return steepness > 0 ? far * (far - 1) / steepness : -std::min(half.x, half.y);
        }
        case Layer::Shape::Line: {
            float distance = 1e9f;
            for (size_t i = 1; i < _corners.size(); ++i)
                distance = std::min(distance, DistanceToLine(point, _corners[i - 1], _corners[i]));
            return distance - _layer.width / 2;
        }
        case Layer::Shape::Polygon: return DistanceToPolygon(point, _corners) - _layer.radius;
        case Layer::Shape::Star: return DistanceToPolygon(point, _corners) - 2;
        // A box, measured from an inner one that is smaller by the radius, which rounds the
        // corners. With 100 by 40 and radius 10, the point (50, 0) has x = 10 and y = -10, so 0 +
        // 10 - 10 = 0: on the edge.
        default: {
            const float x = std::abs(point.x) - _layer.size.x / 2 + _layer.radius,
                        y = std::abs(point.y) - _layer.size.y / 2 + _layer.radius;
            return std::min(std::max(x, y), 0.f) + std::hypot(std::max(x, 0.f), std::max(y, 0.f)) - _layer.radius;
        }
        }
    }

    // Only a reference, so the layer must outlive this.
    const Layer& _layer;
    Vector _at, _half;
    float _turn, _thickness, _reach;
    std::vector<Vector> _corners;
};

// Light falls from the upper left on something as round as a pipe.
Colour Rounded(const Layer& layer, float across, Vector outwards) {
    const float side = Dot(outwards, {-0.45f, 0.9f}), height = std::sqrt(std::max(0.f, 1 - across * across));
    if (layer.isGlass) {
        Colour glass = Mixed(Colour::Hex(0x171040), Colour::Hex(0x3D3A8C), height * 0.5f + 0.25f);
        glass = Mixed(glass, Colour::Hex(0x7FE6FF), 0.45f * SmoothStep(0.55f, 1, across));
        return Mixed(glass, White, 0.65f * (1 - SmoothStep(0, 0.16f, std::abs((side > 0 ? across : -across) - 0.52f))));
    }
    // About 0.55 in the middle, nearly the plain body; 0.93 at its brightest on the lit side,
    // where the light colour takes over; -0.75 at the far edge, which is dark.
    const float brightness = side * across * 0.75f + height * 0.55f;
    return Mixed(Mixed(layer.tube[0], layer.tube[1], SmoothStep(-0.15f, 0.62f, brightness)), layer.tube[2],
                 0.9f * SmoothStep(0.78f, 0.9f, brightness));
}

Colour ColourAt(const Layer& layer, const Placed& shape, Vector point, float distance, Colour top, Colour bottom) {
    const float down = shape.Down(point), below = distance + layer.ink;  // within the outline
    Colour colour = layer.isGlass || layer.tube.size() == 3
                        ? Rounded(layer, shape.Across(point, distance), shape.Outwards(point))
                        : Mixed(top, bottom, down);
    const float alpha = colour.a;

    if (layer.hollow > 0) {
        colour = Mixed(colour, Colour::Hex(0x1B1446),
                       layer.hollow * SmoothStep(-9, 2, shape.Distance(point + Vector{0, 8})));
        colour = Mixed(colour, Colour::Hex(0x8C80E0),
                       0.3f * Share(2 - std::abs(distance + 2.5f)) * SmoothStep(0.9f, 1, down));
    }
    if (layer.rim > 0)
        colour = Mixed(colour, White, layer.rim * Share(1.5f - std::abs(below + 2)) * (1 - SmoothStep(0, 0.55f, down)));
    // Whatever would fall out of the shape when looking lip pixels further down belongs to the
    // foot, which thus follows the contour.
    if (layer.lip > 0)
        colour = Mixed(colour, Mixed(bottom, ink, 0.3f),
                       Share(shape.Distance(point - Vector{0, layer.lip}) + layer.ink + 0.5f));
    // Last, so that the outline covers all effects. With ink 4, a distance of -3 is pure ink and
    // -5 pure colour.
    if (layer.ink > 0) colour = Mixed(ink, colour, Share(0.5f - below));
    return colour.WithAlpha(alpha);
}

float Strength(const Layer& layer, const Placed& shape, Vector point, float distance) {
    const float cover = layer.soft > 0 ? 1 - SmoothStep(-layer.soft, layer.soft, distance) : Share(0.5f - distance),
                nearness = layer.fades ? shape.Nearness(point) : 1;
    return cover * nearness * nearness;
}

// Visits the pixels of a box given in points, cut off at the picture's edges. One more on each
// side makes up for the rounding. Pixels are asked at their centres: column 0 of 100 is at -49.5.
template <class Use>
void EachPixel(Picture& picture, Vector low, Vector high, Use use) {
    const Vector middle{static_cast<float>(picture.width) / 2, static_cast<float>(picture.height) / 2};
    const int left = std::max(0, static_cast<int>(middle.x + low.x) - 1),
              right = std::min(picture.width, static_cast<int>(middle.x + high.x) + 2);
    const int top = std::max(0, static_cast<int>(middle.y - high.y) - 1),
              bottom = std::min(picture.height, static_cast<int>(middle.y - low.y) + 2);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x)
            use(picture[y][x],
                Vector{static_cast<float>(x) + 0.5f - middle.x, middle.y - static_cast<float>(y) - 0.5f});
}

void DrawShape(Picture& picture, const Layer& layer, const Placed& shape, Colour main) {
    const Vector margin{layer.soft, layer.soft};
    const Colour top = Toned(layer.top, main), bottom = layer.bottom.empty() ? top : Toned(layer.bottom, main);
    EachPixel(picture, shape.Low() - margin, shape.High() + margin, [&](Colour& pixel, Vector point) {
        const float distance = shape.Distance(point),
                    strength = layer.opacity * Strength(layer, shape, point, distance);
        if (strength <= 0) return;
        const Colour colour = ColourAt(layer, shape, point, distance, top, bottom);
        // The colour comes without its alpha multiplied in, but the pixel holds it multiplied,
        // hence the alpha of 1 before scaling.
        pixel = colour.WithAlpha(1) * (colour.a * strength) + pixel * (1 - colour.a * strength);
    });
}

// A finished picture within this one, at any size and angle.
void DrawPicture(Picture& picture, const Layer& layer, const Placed& place, Picture source) {
    // A silhouette keeps only the source's alpha; shades are taken from white here, not from the
    // variant's colour.
    if (layer.top != "main")
        for (Colour& pixel : source.values) pixel = Toned(layer.top, White) * pixel.a;
    while (static_cast<float>(source.width) > std::abs(layer.size.x) * 1.35f) source = Halved(source);
    // The source is by now at most 1.35 times as wide as its place, so sampling skips little: 512
    // pixels for a width of 100 became 128.
    EachPixel(picture, place.Low(), place.High(), [&](Colour& pixel, Vector point) {
        // A negative width flips the share and so mirrors the picture: own x 30 at width -100
        // gives 0.2. Rows run down, hence the minus for y.
        const Vector share =
            Vector{0.5f, 0.5f} + Vector{place.Own(point).x / layer.size.x, -place.Own(point).y / layer.size.y};
        const Colour colour = Sampled(source, share.x * static_cast<float>(source.width) - 0.5f,
                                      share.y * static_cast<float>(source.height) - 0.5f) *
                              layer.opacity;
        pixel = colour + pixel * (1 - colour.a);
    });
}

void DrawLayers(Picture& picture, const std::vector<Layer>& layers, const Drawing::Variant& variant,
                const std::string& forged, Vector at = {}) {
    for (const Layer& layer : layers)
        for (int copy = 0; copy < layer.copies; ++copy) {
            // Counted from the middle, so three copies stand at -1, 0 and 1 steps and two at -0.5
            // and 0.5.
            const float number = static_cast<float>(copy) - static_cast<float>(layer.copies - 1) / 2;
            const Placed place(layer, at + layer.at + layer.step * number, variant.turn, layer.spin * number);
            if (layer.picture.empty()) DrawShape(picture, layer, place, variant.colour);
            else DrawPicture(picture, layer, place, LoadPng(Text(forged, "/", layer.picture, ".png")));
        }
}

// Places that miss their ground are dropped, not tried again, so fewer than thrown may lie there.
// Chance is shared by reference: each kind of litter goes on where the last one stopped.
void Strew(Picture& picture, const Drawing::Litter& litter, std::minstd_rand& chance, const std::string& forged) {
    const auto within = [&](int length) {
        return static_cast<float>(static_cast<int>(chance() % static_cast<unsigned>(length)) - length / 2);
    };
    for (int i = 0; i < litter.thrown; ++i) {
        const Vector place{within(picture.width), within(picture.height)};
        if (litter.isOnRoad ? IntoRoad(place) > 40 : IntoRoad(place) < -20)
            DrawLayers(picture, litter.layers, {}, forged, place);
    }
}
}

Picture Draw(const Drawing& drawing, const Drawing::Variant& variant, const std::string& forged) {
    Picture picture(static_cast<int>(drawing.size.x), static_cast<int>(drawing.size.y), Colour{0, 0, 0, 0});
    if (drawing.ground) Paint(picture, *drawing.ground);
    // A fixed seed strews the same drawing the same way each time.
    std::minstd_rand chance(11);
    for (const Drawing::Litter& litter : drawing.litter) Strew(picture, litter, chance, forged);
    for (const Drawing::Plant& plant : drawing.plants) {
        const float width = std::abs(plant.width);
        const Vector foot = plant.at + Vector{10, -0.44f * width};
        const Layer shadow{.shape = Layer::Shape::Oval,
                           .at = foot,
                           .size = {0.88f * width, 0.26f * width},
                           .top = "#1B1036",
                           .soft = 6,
                           .opacity = 0.4f};
        // An icon has room for its outline.
        const Layer plantItself{.at = plant.at, .size = Vector{plant.width, width} * 1.16f, .picture = plant.picture};
        DrawLayers(picture, {shadow, plantItself}, variant, forged);
    }
    // After litter and plants, so they fade with the ground, and before the layers, which stay
    // clear.
    if (drawing.ground) Fade(picture, drawing.ground->distance);
    DrawLayers(picture, drawing.layers, variant, forged);
    DrawLayers(picture, variant.layers, variant, forged);
    return picture;
}
