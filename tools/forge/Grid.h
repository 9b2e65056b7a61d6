#pragma once
#include <cstddef>
#include <vector>

// One value for each pixel of a picture, row by row from the top left.
template <class T>
struct Grid {
    Grid() = default;
    Grid(int width, int height, T value = {})
        : width(width), height(height), values(static_cast<size_t>(width) * height, value) {}

    T* operator[](int y) { return &values[static_cast<size_t>(y) * width]; }
    const T* operator[](int y) const { return &values[static_cast<size_t>(y) * width]; }

    int width = 0, height = 0;
    std::vector<T> values;
};

// Each pixel is the mean of four.
template <class T>
Grid<T> Halved(const Grid<T>& grid) {
    Grid<T> half(grid.width / 2, grid.height / 2);
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x)
            half[y][x] =
                (grid[2 * y][2 * x] + grid[2 * y][2 * x + 1] + grid[2 * y + 1][2 * x] + grid[2 * y + 1][2 * x + 1]) *
                0.25f;
    return half;
}
