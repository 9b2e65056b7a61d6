#include "input/Pointer.h"
#include "ui/Layout.h"
#include "ui/Widgets.h"

constexpr float Slowing = 2;        // how fast a list that was pushed comes to rest
constexpr float Gliding = 14;       // how fast it returns to where it belongs
constexpr float Stretching = 0.4f;  // how far it follows the finger beyond its ends
constexpr float NotchPixels = 140;
constexpr float SlowPixels = 100;  // a second: whoever touches a list that is hardly moving means what lies there

void ScrollView::Describe(Description& view) {
    view.Fields<&ScrollView::OnChangeEvent, &ScrollView::content, &ScrollView::viewport, &ScrollView::isHorizontal,
                &ScrollView::isVertical>();
}

void ScrollView::OnWake() {
    if (viewport) viewport->clips = true;
}

void ScrollView::OnDisable() {
    StopMovement();
    _isDragged = false;
}

// From the viewport's lower left corner to the content's. Where there is something to scroll, it goes from 0 to what is
// left of the room.
Vector ScrollView::Offset() const {
    const Area inner = content->Local(), outer = viewport->Local();
    return content->Object().position + Vector{inner.left - outer.left, inner.bottom - outer.bottom};
}

Vector ScrollView::Position() const {
    const Vector offset = Offset(), room = Room();
    return {room.x < 0 ? offset.x / room.x : 0, room.y < 0 ? offset.y / room.y : 1};
}

void ScrollView::SetPosition(Vector position) {
    const Vector room = Room(), wanted{room.x < 0 ? room.x * position.x : 0, room.y < 0 ? room.y * position.y : room.y};
    content->Object().position += wanted - Offset();
}

bool ScrollView::IsGlidingAt(Vector place) const {
    return content && viewport && (_speed * Room()).Length() > SlowPixels &&
           viewport->Has(Canvas::FromScreen(Object(), place));
}

bool ScrollView::WantsDrag(Vector direction) const {
    if (!content || !viewport) return false;
    const Vector room = Room();
    const bool isSideways = std::abs(direction.x) > std::abs(direction.y);
    return isSideways ? isHorizontal && room.x < 0 : isVertical && room.y < 0;
}

void ScrollView::OnDrag(Vector place, Vector moved) {
    const SceneObject& window = viewport->Object();
    const Vector way = window.ToLocal(Canvas::FromScreen(window, place)) -
                       window.ToLocal(Canvas::FromScreen(window, place - moved)),
                 room = Room();
    const auto follow = [](float position, float pixels, float space) {
        const float next = position + pixels / space;
        return next < 0 || next > 1 ? position + (next - position) * Stretching : next;
    };
    Vector position = Position();
    if (isHorizontal && room.x < 0) position.x = follow(position.x, way.x, room.x);
    if (isVertical && room.y < 0) position.y = follow(position.y, way.y, room.y);
    SetPosition(position);
}

bool ScrollView::OnWheel(float notches) {
    const Vector way = isVertical ? Vector{0, -notches * NotchPixels} : Vector{notches * NotchPixels, 0};
    if (!WantsDrag(way)) return false;
    const Vector room = Room();
    StopMovement();
    SetPosition(Rest(Position() + (isVertical ? Vector{0, way.y / room.y} : Vector{way.x / room.x, 0})));
    return true;
}

Vector ScrollView::Rest(Vector position) const {
    return {std::clamp(position.x, 0.f, 1.f), std::clamp(position.y, 0.f, 1.f)};
}

void ScrollView::OnLateFrame() {
    if (!content || !viewport) return;
    const float seconds = Time::RealStep();
    const Vector position = Position();
    if (_isDragged) {
        if (seconds > 0) _speed = Mixed(_speed, (position - _lastPosition) / seconds, 0.5f);
    } else {
        if (Pointer::WentDown() && viewport->Has(Canvas::FromScreen(Object(), Pointer::Position()))) StopMovement();
        Vector next = position + _speed * seconds;
        _speed = _speed * std::exp(-Slowing * seconds);
        if (const Vector rest = Rest(next); rest != next) {
            StopMovement();
            next = (next - rest).Length() < 0.0005f ? rest : Mixed(next, rest, 1 - std::exp(-Gliding * seconds));
        }
        if (next != position) SetPosition(next);
    }
    if (std::exchange(_lastPosition, Position()) != _lastPosition) OnChangeEvent.Raise(_lastPosition);
}

void SnapList::Describe(Description& list) {
    ScrollView::Describe(list);
    list.Fields<&SnapList::OnPageEvent>();
}

int SnapList::PageCount() const { return content ? static_cast<int>(content->Object().Children().size()) : 0; }

Vector SnapList::Rest(Vector position) const {
    return {PageCount() > 1 ? static_cast<float>(_page) / static_cast<float>(PageCount() - 1) : 0, position.y};
}

void SnapList::GoToPage(int index, bool isInstant) {
    index = std::clamp(index, 0, std::max(PageCount() - 1, 0));
    StopMovement();
    if (std::exchange(_page, index) != index) OnPageEvent.Raise(index);
    if (isInstant) SetPosition(Rest(Position()));
}

// The page that is shown stays where it is.
void SnapList::AddPage(SceneObject& page, int index) {
    const bool isBefore = index >= 0 && index <= _page && PageCount() > 0;
    page.SetParent(content->Object());
    if (index >= 0) page.SetSiblingIndex(static_cast<size_t>(index));
    RebuildLayout(content->Object());
    GoToPage(_page + isBefore, true);
}

void SnapList::RemovePage(int index) {
    if (index < 0 || index >= PageCount()) return;
    Destroy(*content->Object().Children()[static_cast<size_t>(index)]);
    RebuildLayout(content->Object());
    GoToPage(_page - (index < _page), true);
}

void SnapList::OnDragEnd(Vector place) {
    ScrollView::OnDragEnd(place);
    const float pages = static_cast<float>(PageCount() - 1),
                way = (Position().x + 0.15f * _speed.x) * pages - static_cast<float>(_page);
    GoToPage(_page + (way > 0.35f) - (way < -0.35f));
}
