#pragma once
#include "render/Renderer.h"

// What the cells lie on: it reaches from one side of the ring to the other, however large the board is.
class BoardFloor : public Renderer {
public:
    static void Describe(Description& floor);
    void Draw(Painter& painter) const override;
    bool IsDrawnInWorld() const override { return true; }

private:
    Colour _top, _bottom;
};
