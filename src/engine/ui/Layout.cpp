#include "ui/Layout.h"
#include "ui/Graphic.h"

void LayoutGroup::Describe(Description& group) {
    group.Fields<&LayoutGroup::direction, &LayoutGroup::padding, &LayoutGroup::spacing, &LayoutGroup::alignment,
                 &LayoutGroup::cellSize, &LayoutGroup::columns, &LayoutGroup::alignsRows,
                 &LayoutGroup::stretchesChildren, &LayoutGroup::sharesRoom, &LayoutGroup::fitsWidth,
                 &LayoutGroup::fitsHeight>();
}

void LayoutElement::Describe(Description& element) {
    element.Fields<&LayoutElement::preferredSize, &LayoutElement::flexibility, &LayoutElement::isModest,
                   &LayoutElement::isIgnored>();
}

static Vector Low(const Area& area) { return {area.left, area.bottom}; }
static Vector High(const Area& area) { return {area.right, area.top}; }

static float Wanted(const Rectangle& child, float Vector::* axis) {
    const auto* element = child.Get<LayoutElement>();
    if (element && element->preferredSize.*axis >= 0) return element->preferredSize.*axis;
    const auto* graphic = child.Get<Graphic>();
    const float wanted = graphic ? graphic->WantedSize().*axis : 0;
    return wanted > 0 ? wanted : child.Size().*axis;
}

static float Flexibility(const Rectangle& child) {
    const auto* element = child.Get<LayoutElement>();
    return element ? element->flexibility : 1;
}

static float TakenOf(float share, const Rectangle& child, float Vector::* axis) {
    const auto* element = child.Get<LayoutElement>();
    return element && element->isModest ? std::min(share, Wanted(child, axis)) : share;
}

std::vector<Ref<Rectangle>> LayoutGroup::Arranged() const {
    std::vector<Ref<Rectangle>> arranged;
    for (const auto& child : Object().Children()) {
        auto* rectangle = child->IsActive() ? child->Get<Rectangle>() : nullptr;
        const auto* element = child->Get<LayoutElement>();
        if (rectangle && !(element && element->isIgnored)) arranged.emplace_back(rectangle);
    }
    return arranged;
}

int LayoutGroup::LinesAlong(Axis axis, size_t count) const {
    int across = columns;
    if (across <= 0) {
        const float room = GetOrAdd<Rectangle>().Size().x - padding.left - padding.right;
        across = std::max(1, static_cast<int>((room + spacing.x) / std::max(cellSize.x + spacing.x, 1.f) + 0.001f));
    }
    if (alignsRows) across = std::clamp(static_cast<int>(count), 1, across);
    return axis == &Vector::x ? across : (static_cast<int>(count) + across - 1) / across;
}

Vector LayoutGroup::ContentSize() const { return {ContentSize(&Vector::x), ContentSize(&Vector::y)}; }

float LayoutGroup::ContentSize(Axis axis) const {
    const auto children = Arranged();
    const bool isAlong = axis == (direction == Direction::Right ? &Vector::x : &Vector::y);
    float size = 0;
    if (direction == Direction::Grid) {
        size = static_cast<float>(LinesAlong(axis, children.size())) * (cellSize.*axis + spacing.*axis) - spacing.*axis;
    } else {
        for (const Rectangle& child : Living(children))
            size = isAlong ? size + Wanted(child, axis) + spacing.*axis : std::max(size, Wanted(child, axis));
        if (isAlong) size -= spacing.*axis;
    }
    return std::max(size, 0.f) + Low(padding).*axis + High(padding).*axis;
}

std::vector<LayoutGroup::Span> LayoutGroup::Spans(Axis axis) const {
    const Area whole = GetOrAdd<Rectangle>().Local();
    const float low = Low(whole).*axis + Low(padding).*axis, high = High(whole).*axis - High(padding).*axis,
                gap = spacing.*axis;
    const bool isAcross = axis == &Vector::x;
    // From the left or the top.
    const auto start = [&](float size) { return (high - low - size) * (isAcross ? alignment.x : 1 - alignment.y); };

    const auto children = Arranged();
    std::vector<Span> spans;
    const auto add = [&](const Rectangle& child, float offset, float size) {
        const float from = isAcross ? low + offset : high - offset - size;
        spans.push_back({child.Life().Key(), from, from + size});
    };

    if (direction == Direction::Grid) {
        const int across = LinesAlong(&Vector::x, children.size());
        const int count = static_cast<int>(children.size());
        const float step = cellSize.*axis + gap;
        for (const Rectangle& child : Living(children)) {
            const int index = static_cast<int>(spans.size()), column = index % across;
            const int lines =
                isAcross && alignsRows ? std::min(across, count - (index - column)) : LinesAlong(axis, children.size());
            const float first = start(static_cast<float>(lines) * step - gap);
            add(child, first + static_cast<float>(isAcross ? column : index / across) * step, cellSize.*axis);
        }
    } else if (isAcross != (direction == Direction::Right)) {
        for (const Rectangle& child : Living(children)) {
            const float size = stretchesChildren ? high - low : Wanted(child, axis);
            add(child, start(size), size);
        }
    } else {
        float fixed = -gap, parts = 0;  // what is left beside the fixed ones is shared
        for (const Rectangle& child : Living(children)) {
            const float part = sharesRoom ? Flexibility(child) : 0;
            parts += part;
            fixed += gap + (part > 0 ? 0 : Wanted(child, axis));
        }
        const float shared = std::max(high - low - fixed, 0.f);
        const auto sizeOf = [&](const Rectangle& child) {
            const float part = sharesRoom ? Flexibility(child) : 0;
            return part > 0 ? TakenOf(shared * part / parts, child, axis) : Wanted(child, axis);
        };
        float taken = -gap;
        for (const Rectangle& child : Living(children)) taken += sizeOf(child) + gap;
        float offset = start(parts > 0 ? std::min(taken, high - low) : taken);
        for (const Rectangle& child : Living(children)) {
            const float size = sizeOf(child);
            add(child, offset, size);
            offset += size + gap;
        }
    }
    return spans;
}

void LayoutGroup::Apply(Axis axis, bool isForced) {
    auto spans = Spans(axis);
    auto& applied = axis == &Vector::x ? _columns : _rows;
    if (!isForced && spans == applied) return;
    const Vector pivot = GetOrAdd<Rectangle>().Pivot();
    const auto children = Arranged();
    auto span = spans.begin();
    for (Rectangle& child : Living(children)) {
        Vector size = child.Size();
        size.*axis = span->to - span->from;
        child.SetAnchor({pivot, pivot});  // from there, places are the group's coordinates
        child.SetSize(size);
        Vector place = child.Place();
        place.*axis = Mixed(span->from, span->to, child.Pivot().*axis);
        child.SetPlace(place);
        ++span;
    }
    applied = std::move(spans);
}

void LayoutGroup::Measure(Axis axis) {
    if (!(axis == &Vector::x ? fitsWidth : fitsHeight)) return;
    auto& rectangle = GetOrAdd<Rectangle>();
    Vector size = rectangle.Size();
    size.*axis = ContentSize(axis);
    rectangle.SetSize(size);
}

void LayoutGroup::Collect(SceneObject& object, std::vector<LayoutGroup*>& groups) {
    if (auto* group = object.Get<LayoutGroup>()) groups.push_back(group);
    for (const auto& child : object.Children())
        if (child->IsActive()) Collect(*child, groups);
}

void LayoutGroup::ArrangeAll(SceneObject& object, bool isForced) {
    if (auto* rectangle = object.Get<Rectangle>()) rectangle->Update();
    std::vector<LayoutGroup*> groups;  // parents first
    Collect(object, groups);
    for (const Axis axis : {&Vector::x, &Vector::y}) {  // the height of a text follows from its width
        for (size_t i = groups.size(); i-- > 0;) groups[i]->Measure(axis);
        for (LayoutGroup* group : groups) group->Apply(axis, isForced);
    }
}

void RebuildLayout(SceneObject& object) { LayoutGroup::ArrangeAll(object, true); }
