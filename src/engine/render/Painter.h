#pragma once
#include "base/Area.h"
#include "base/Colour.h"
#include <cstdint>
#include <memory>
#include <span>

class Sprite;

// From the coordinates in which something is drawn to the screen: a place, and where one step right and one step up
// lead.
struct Placement {
    Vector origin, right{1, 0}, up{0, 1};

    Vector operator()(Vector place) const { return origin + Direction(place); }
    Vector Direction(Vector direction) const {
        return {right.x * direction.x + up.x * direction.y, right.y * direction.x + up.y * direction.y};
    }
    friend Placement operator*(const Placement& outer, const Placement& inner) {  // inner first
        return {outer(inner.origin), outer.Direction(inner.right), outer.Direction(inner.up)};
    }
};

// A second version of each picture is made when it is first needed, since there are no shaders.
// Light: white where the picture is light, nothing where it is dark: for flashes and tints.
enum class Look { Normal, Grey, Light };

struct MeshPoint {
    Vector place;  // in the coordinates of what is being drawn
    Vector share;  // of the sprite: (0, 0) is its lower left corner
    Colour colour;
};

// Takes down what is to be seen, as triangles in the order in which they are drawn. Neighbours from the same page of
// the atlas become one call.
class Painter {
public:
    // Left and right exchanged: mirrored.
    void Draw(const Sprite& sprite, Area area, Colour tint = White, Look look = Look::Normal);
    // Corners keep their size.
    void DrawSliced(const Sprite& sprite, Area area, Colour tint = White, Look look = Look::Normal);
    // Share: which part of the sprite fills the area.
    void DrawPart(const Sprite& sprite, Area area, Area share, Colour tint = White, Look look = Look::Normal);
    void Fill(Area area, Colour colour) { Fill(area, colour, colour); }
    void Fill(Area area, Colour top, Colour bottom);
    void DrawLine(std::span<const Vector> points, float width, Colour from, Colour to) {
        DrawLine(points, width, width, from, to);
    }
    void DrawLine(std::span<const Vector> points, float startWidth, float endWidth, Colour from, Colour to);
    // No sprite: plain colours.
    void Mesh(const Sprite* sprite, std::span<const MeshPoint> points, std::span<const uint16_t> triangles,
              Look look = Look::Normal);

    // For whoever walks through the tree. Each holds until the matching Pop.
    void PushPlacement(const Placement& placement);  // within the present one
    void PopPlacement();
    void PushTint(Colour tint);  // multiplied
    void PopTint();
    void PushClip(Area area);  // nothing is drawn outside, in the present coordinates
    void PopClip();
    void SetGlowing(bool isGlowing);  // light is added instead of covering what is there

    size_t TriangleCount() const;

    // For the display.
    Painter();
    ~Painter();
    void Begin(float sharpness);  // with nothing; pixels of the window for one of the picture
    void Send(struct SDL_Renderer* renderer) const;

private:
    struct Impl;
    std::unique_ptr<Impl> _impl;
};
