#pragma once
#include "Picture.h"
#include "base/Description.h"

// How a one-colour icon becomes a lit, outlined sprite in many colours. Lengths are pixels of a picture 1024 wide.
struct IconRecipe {
    static void Describe(Description& recipe);

    std::string icon;  // which of the SVG files
    // Of the icon's connected pieces, the largest first; the last colour is for all that follow.
    std::vector<Colour> pieces;
    std::vector<std::optional<Colour>> gaps;  // of what the icon leaves free inside, the largest first; null stays ink
    std::optional<Colour> otherGaps;          // all further ones
    int smallestGap = 700;                    // in square pixels; smaller ones among the others stay ink
    float ink = 32;                           // width of the outline
    float gapInk = 13;                        // and of the lines around a coloured gap
    float grow = 0;                           // swells the icon, so that its inner lines get thinner
    float bevel = 20;                         // width of the round shoulder of each piece
    float dome = 1;                           // how much the whole bulges
    bool open = false;                        // gaps wider than the outline are holes
    bool flipped = false;                     // left to right
    int size = 256;                           // of the finished picture: 512, 256 or 128
};

Picture Forge(const IconRecipe& recipe, const std::string& svgFile);

// Instead of the sprite: each piece and, darker and striped, each gap in a colour of its own, to find out their
// numbers.
Picture ShowPieces(const IconRecipe& recipe, const std::string& svgFile);
