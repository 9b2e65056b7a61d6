#include "ui/Rectangle.h"
#include "render/Sight.h"

void ReadValue(Anchor& value, const Node& node, Reading& reading) {
    if (node.items.size() == 4) {
        float* const parts[] = {&value.min.x, &value.min.y, &value.max.x, &value.max.y};
        for (size_t i = 0; i < 4; ++i) ReadValue(*parts[i], node.items[i], reading);
    } else {
        ReadValue(value.min, node, reading);
        value.max = value.min;
    }
}
void WriteValue(const Anchor& value, Node& node, const Writing& writing) {
    node.kind = Node::Kind::List;
    for (const float part : {value.min.x, value.min.y, value.max.x, value.max.y})
        WriteValue(part, node.Add({}), writing);
}

void Rectangle::Describe(Description& rectangle) {
    rectangle
        .Fields<&Rectangle::_anchor, &Rectangle::_pivot, &Rectangle::_place, &Rectangle::_size, &Rectangle::clips>();
    rectangle.wakeOrder = -100;  // whoever wakes on the same element finds it in its place
}

Area Rectangle::ParentArea() const {
    const auto* parent = Object().Parent() ? Object().Parent()->Get<Rectangle>() : nullptr;
    return parent ? parent->Local() : Area{};
}

Vector Rectangle::Tie() const { return ParentArea().At(_anchor.min + (_anchor.max - _anchor.min) * _pivot); }

void Rectangle::OnShow(Sight& sight) const {
    if (clips) sight.Clip(Local());
}

Vector Rectangle::Place() const { return Object().position == _applied ? _place : Object().position - Tie(); }

Vector Rectangle::Size() const {
    return _anchor.min == _anchor.max ? _size : _size + ParentArea().Size() * (_anchor.max - _anchor.min);
}

Area Rectangle::Local() const {
    const Vector size = Size();
    return {-size.x * _pivot.x, -size.y * _pivot.y, size.x * (1 - _pivot.x), size.y * (1 - _pivot.y)};
}

std::array<Vector, 4> Rectangle::WorldCorners() const {
    const Area area = Local();
    return {Object().ToWorld({area.left, area.bottom}), Object().ToWorld({area.left, area.top}),
            Object().ToWorld({area.right, area.top}), Object().ToWorld({area.right, area.bottom})};
}

Vector Rectangle::WorldMiddle() const { return Object().ToWorld(Local().Middle()); }

template <class Action>
static void ForEachBelow(SceneObject& object, Action action, bool onlyActive = false) {
    for (const auto& child : object.Children()) {
        if (onlyActive && !child->IsActive()) continue;
        if (auto* rectangle = child->Get<Rectangle>()) action(*rectangle);
        ForEachBelow(*child, action, onlyActive);
    }
}

void Rectangle::TakeOver() {
    _place = Place();
    _applied = Object().position;
}

void Rectangle::Settle() {
    TakeOver();
    Object().position = _applied = Tie() + _place;
}

// What is switched off, such as most of the lobby, settles when it is switched on.
void Rectangle::Update() {
    Settle();
    ForEachBelow(Object(), [](Rectangle& below) { below.Settle(); }, true);
}

void Rectangle::SetPlace(Vector place) {
    _place = place;
    Object().position = _applied = Tie() + place;
}

// Whatever was moved below keeps the place it has now, seen from its anchor.
template <class Change>
void Rectangle::Apply(Change change) {
    TakeOver();
    ForEachBelow(Object(), [](Rectangle& below) { below.TakeOver(); });
    change();
    Settle();
    ForEachBelow(Object(), [](Rectangle& below) { below.Settle(); });
}

void Rectangle::SetSize(Vector size) {
    if (size != Size()) Apply([&] { _size += size - Size(); });
}
void Rectangle::SetPivot(Vector pivot) {
    if (pivot != _pivot) Apply([&] { _pivot = pivot; });
}
void Rectangle::SetAnchor(const Anchor& anchor) {
    if (anchor != _anchor) Apply([&] { _anchor = anchor; });
}

bool Rectangle::Has(Vector worldPlace) const {
    const Vector scale = Object().WorldScale();
    if (scale.x == 0 || scale.y == 0) return false;  // every place would fall on its pivot
    return Local().Has(Object().ToLocal(worldPlace));
}
