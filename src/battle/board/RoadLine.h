#pragma once
#include "render/Renderer.h"

// Dots along the road of the balls, as far as its length goes.
class RoadLine : public Renderer {
public:
    static void Describe(Description& line);
    void Draw(Painter& painter) const override;
    bool IsDrawnInWorld() const override { return true; }
    float FullLength() const;

    std::vector<Vector> points;
    float length = 0;

private:
    Ref<Sprite> _dot;
    float _spacing = 0.28f;
};
