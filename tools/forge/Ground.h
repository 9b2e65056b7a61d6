#pragma once
#include "Picture.h"
#include "base/Description.h"

// A battlefield without anything on it: a road from top to bottom, and open land on both sides.
struct Ground {
    static void Describe(Description& ground);

    struct Surface {
        static void Describe(Description& surface);

        Colour top, bottom;    // of the picture
        Colour light, dark;    // of its patches
        float patches = 0.3f;  // and their strength
    };
    Surface road, land;
    Colour bank, foot, rim;  // how the land ends at the road: the slope, the dark line at its foot, its lit edge
    Colour distance;         // from which enemies come
};

void Paint(Picture& picture, const Ground& ground);
void Fade(Picture& picture, Colour distance);  // its upper part, when everything stands on it
float IntoRoad(Vector point);                  // how far a point is from the road's edge; negative on the land
