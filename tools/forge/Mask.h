#pragma once
#include "Grid.h"

// Which pixels belong to something.
using Mask = Grid<char>;

// How far each pixel is from the nearest one of the mask.
Grid<float> DistanceTo(const Mask& mask);

// The connected pieces of a mask: each pixel has the number of its piece, 0 outside. The largest is number 1.
struct Pieces : Grid<int> {
    Pieces() = default;
    explicit Pieces(const Mask& mask);

    std::vector<int> areas;  // in pixels, by number
};

// A pillow over the mask, 0 at its edge and up to 1 in its middle, with a round shoulder of about this width and no
// ridges: the solution of height - width * width * laplace(height) = 1. The mask may be soft.
Grid<float> Pillow(const Grid<float>& mask, float width);
