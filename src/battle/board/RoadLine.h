#pragma once
#include "render/Renderer.h"

// Dots along the road of the balls, as far as its length goes, and a sign where they turn back.
class RoadLine : public Renderer {
public:
    static void Describe(Description& line);
    void Draw(Painter& painter) const override;
    bool IsDrawnInWorld() const override { return true; }
    float FullLength() const;

    std::vector<Vector> points;
    std::optional<Vector> turn;
    float length = 0;

private:
    void OnFrame() override;
    void OnDisable() override { _turnSign->SetActive(false); }

    Ref<Sprite> _dot;
    Ref<SceneObject> _turnSign;  // lies above the pieces
    float _spacing = 0.28f;
};
