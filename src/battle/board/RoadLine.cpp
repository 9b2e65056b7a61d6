#include "battle/board/RoadLine.h"
#include "render/Sprite.h"

void RoadLine::Describe(Description& line) {
    Renderer::Describe(line);
    line.Required<&RoadLine::_turnSign>();
    line.Fields<&RoadLine::_dot, &RoadLine::_spacing>();
}

float RoadLine::FullLength() const {
    float sum = 0;
    for (size_t i = 1; i < points.size(); ++i) sum += (points[i] - points[i - 1]).Length();
    return sum;
}

void RoadLine::OnFrame() {
    _turnSign->SetActive(turn && length >= FullLength());
    if (turn) _turnSign->SetWorldPosition(*turn);
}

void RoadLine::Draw(Painter& painter) const {
    if (!_dot) return;
    float behind = 0, next = 0;  // lengths up to this stretch, and to the next dot
    for (size_t i = 1; i < points.size(); ++i) {
        const Vector stretch = points[i] - points[i - 1];
        const float stretchLength = stretch.Length();
        for (; next <= std::min(behind + stretchLength, length); next += _spacing)
            painter.Draw(*_dot,
                         Area::Around(points[i - 1] + stretch.Normalized() * (next - behind), _dot->Size() * 0.01f));
        behind += stretchLength;
    }
}
