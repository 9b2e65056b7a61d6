#pragma once
#include "render/Painter.h"

// A round or rounded opening in a cover that hides everything else.
struct Hole {
    Vector middle, size;
    float cornerRadius = 0;  // half its size: a circle

    // Softness: width of its edge, outside the hole.
    void DrawCover(Painter& painter, Colour colour, float softness) const;
};
