/*
 * Draws a cover with a rounded opening as one mesh of two rings: the inner one fades in from the
 * edge of the hole, the outer one carries the full colour far out.
 */
#include "toolkit/screen/Hole.h"
#include <array>

// Three lines around the hole: its edge, where the cover is complete, and far outside the screen.
void Hole::DrawCover(Painter& painter, Colour colour, float softness) const {
    constexpr int PointsPerCorner = 12, Count = 4 * PointsPerCorner;
    constexpr float FarAway = 4000;
    // A larger radius would make half negative. A hole of 100 by 60 with a radius of 50 gets 30,
    // which leaves half at {20, 0}.
    const float radius = std::min(cornerRadius, std::min(size.x, size.y) / 2);
    const Vector half{size.x / 2 - radius, size.y / 2 - radius};

    std::array<MeshPoint, 3 * Count> points;
    std::array<uint16_t, 12 * Count> triangles;
    for (int i = 0, next = 0; i < Count; ++i) {
        const int corner = i / PointsPerCorner;
        // Points 11 and 12 both face 90 degrees but belong to different corners, so the line
        // between them is a straight side.
        const Vector direction =
            Turned({1, 0}, 90 * static_cast<float>(corner) +
                               90 * static_cast<float>(i % PointsPerCorner) / (PointsPerCorner - 1));
        const Vector bend = middle + half * Vector{corner == 0 || corner == 3 ? 1.f : -1.f, corner < 2 ? 1.f : -1.f};
        const Vector edge = bend + direction * radius;
        points[static_cast<size_t>(i)] = {edge, {}, colour.WithAlpha(0)};
        points[static_cast<size_t>(i + Count)] = {edge + direction * softness, {}, colour};
        points[static_cast<size_t>(i + 2 * Count)] = {edge + direction * FarAway, {}, colour};
        for (const int line : {0, Count}) {
            // The last point joins the first again, which closes the ring.
            const int a = line + i, b = line + (i + 1) % Count;
            for (const int point : {a, b, a + Count, b, b + Count, a + Count})
                triangles[static_cast<size_t>(next++)] = static_cast<uint16_t>(point);
        }
    }
    painter.Mesh(nullptr, points, triangles);
}
