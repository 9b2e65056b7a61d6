/*
 * Turns masks into distances, numbered pieces and smooth heights. Distances take two stages:
 * DistanceTo measures within each column, and SpreadAlongRow then combines the columns along each
 * row into straight-line distances. Pieces labels pixels in one scan, merges labels that meet, and
 * renumbers them by area. Pillow improves a grid of heights step by step towards the solution of
 * an equation, and leaves the outermost pixels as the mask has them.
 */
#include "Mask.h"
#include <algorithm>
#include <cmath>
#include <numeric>

// Along one row, from the distances down its columns: the lowest of the parabolas that stand on each pixel.
static void SpreadAlongRow(const float* columns, float* distances, int width, std::vector<int>& feet,
                           std::vector<float>& starts) {
    int last = -1;
    // The squared distance from pixel x to the mask by way of column f is columns[f]² + (x - f)².
    // This is the part of it that doesn't depend on x, so that two feet can be compared by a
    // division.
    const auto height = [&](int x) { return columns[x] * columns[x] + static_cast<float>(x) * static_cast<float>(x); };
    for (int x = 0; x < width; ++x) {
        float start = -1e9f;
        while (last >= 0) {
            // Where the new parabola gets lower than the last one. With columns 0 at x = 0 and 2
            // at x = 4 the heights are 0 and 20, so it starts at 20 / 8 = 2.5: pixels up to 2 keep
            // foot 0, and from 3 on foot 4 is nearer.
            start = (height(x) - height(feet[last])) / static_cast<float>(2 * (x - feet[last]));
            // Otherwise the last parabola is undercut before its own start. It is lowest nowhere
            // and goes, and the new one is compared with the one before it.
            if (start > starts[last]) break;
            --last, start = -1e9f;
        }
        feet[++last] = x;
        starts[last] = start;
    }
    // The starts ascend, so walking from the right only ever steps back through the feet. The
    // first start is -1e9, which ends the inner loop at index 0 at the latest.
    for (int x = width - 1; x >= 0; --x) {
        while (starts[last] > static_cast<float>(x)) --last;
        distances[x] = std::sqrt(height(feet[last]) + static_cast<float>(x) * static_cast<float>(x - 2 * feet[last]));
    }
}

Grid<float> DistanceTo(const Mask& mask) {
    // Longer than any distance within the picture, so a column without mask pixels loses to one
    // that has some. An empty mask gives this value everywhere. Being finite, it also keeps the
    // differences in SpreadAlongRow defined.
    const float far = static_cast<float>(mask.width + mask.height);
    Grid<float> columns(mask.width, mask.height, far);
    const auto spread = [&](int y, int from) {
        for (int x = 0; x < mask.width; ++x)
            columns[y][x] = mask[y][x] ? 0 : std::min(columns[y][x], columns[from][x] + 1);
    };
    // Compared with itself the first row only gets its zeros. The pass down then finds the nearest
    // mask pixel above, and the pass up the nearest below.
    spread(0, 0);
    for (int y = 1; y < mask.height; ++y) spread(y, y - 1);
    for (int y = mask.height - 2; y >= 0; --y) spread(y, y + 1);

    Grid<float> distances(mask.width, mask.height);
    std::vector<int> feet(mask.width);
    std::vector<float> starts(mask.width);
    for (int y = 0; y < mask.height; ++y) SpreadAlongRow(columns[y], distances[y], mask.width, feet, starts);
    return distances;
}

Pieces::Pieces(const Mask& mask) : Grid(mask.width, mask.height) {
    std::vector<int> sameAs{0};  // a piece may be met at several ends before they turn out to be one
    const auto find = [&](int number) {
        while (sameAs[number] != number) number = sameAs[number] = sameAs[sameAs[number]];
        return number;
    };
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            if (!mask[y][x]) continue;
            const int left = x ? (*this)[y][x - 1] : 0, above = y ? (*this)[y - 1][x] : 0;
            if (left && above && left != above) sameAs[find(left)] = find(above);
            if (!left && !above) sameAs.push_back(static_cast<int>(sameAs.size()));
            (*this)[y][x] = left ? left : above ? above : sameAs.back();
        }

    areas.resize(sameAs.size());
    // Pixels are counted under the label that stands for the whole piece, so labels that were
    // merged into others end with an area of 0. These sort to the end and are cut off.
    for (int& number : values) ++areas[number = find(number)];
    areas[0] = 0;
    std::vector<int> order(sameAs.size()), rank(sameAs.size());
    std::iota(order.begin(), order.end(), 0);
    // Sorting starts behind number 0, which stays the outside. Equal areas keep the order in which
    // the scan met them, so the numbers are the same in each run.
    std::sort(order.begin() + 1, order.end(),
              [&](int a, int b) { return areas[a] != areas[b] ? areas[a] > areas[b] : a < b; });
    for (size_t i = 0; i < order.size(); ++i) rank[order[i]] = static_cast<int>(i);
    for (int& number : values) number = rank[number];
    std::sort(areas.begin() + 1, areas.end(), std::greater());
    while (areas.size() > 1 && !areas.back()) areas.pop_back();
}

Grid<float> Pillow(const Grid<float>& mask, float width) {
    constexpr float relaxation = 1.7f;  // steps beyond the solution of each point get there sooner
    // With four neighbours for the laplacian the equation becomes height = (spread * sum of
    // neighbours + 1) / (4 * spread + 1), which is what settles each point below.
    const float spread = width * width, share = 1 / (4 * spread + 1);
    // A wider shoulder needs more sweeps for heights to travel across it: width 20 makes 30 + 80 =
    // 110, each of two halves.
    const int sweeps = 30 + static_cast<int>(width * 4);
    Grid<float> heights = mask;
    // The points of a chequerboard's one colour depend only on the other's.
    for (int half = 0; half < 2 * sweeps; ++half)
        for (int y = 1; y < mask.height - 1; ++y) {
            const float *above = heights[y - 1], *below = heights[y + 1], *limits = mask[y];
            float* row = heights[y];
            for (int x = 1 + (y + half) % 2; x < mask.width - 1; x += 2) {
                // Points outside the mask stay at 0 and hold the edge down.
                if (limits[x] <= 0) continue;
                const float settled = (spread * (row[x - 1] + row[x + 1] + above[x] + below[x]) + 1) * share;
                const float height = row[x] + relaxation * (settled - row[x]);
                // A partly covered pixel never rises above its cover, so a soft edge stays soft.
                row[x] = limits[x] < 1 ? std::min(height, limits[x]) : height;
            }
        }
    return heights;
}
