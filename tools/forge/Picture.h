#pragma once
#include "Grid.h"
#include "base/Colour.h"
#include "base/Vector.h"
#include <algorithm>
#include <string>

// A picture in the making. Its colours are multiplied by their alpha, so that they can be added and averaged.
using Picture = Grid<Colour>;

inline Colour operator+(Colour x, Colour y) { return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a}; }
inline Colour operator*(Colour colour, float factor) {
    return {colour.r * factor, colour.g * factor, colour.b * factor, colour.a * factor};
}

Colour Sampled(const Picture& picture, float x, float y);  // between the pixels; nothing lies around it
Picture LoadPng(const std::string& file);
void SavePng(const Picture& picture, const std::string& file);  // both throw when they can't
