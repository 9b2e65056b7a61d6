/*
 * Tweens a scroll view to a position, either a given one or one worked out from an item's index.
 * The focus methods change one axis and pass the other on as it stands.
 */
#include "toolkit/screen/ScrollRectFocus.h"
#include "ui/Widgets.h"

float ScrollRectFocus::GetFocusNormalizedValue(const ScrollView& view, int index) {
    const auto& items = view.content->Object().Children();
    if (index >= static_cast<int>(items.size())) {
        Log::Error("Index Out Of Range Exception : ", view.Object().name);
        return 0.f;
    }
    // Children that are switched off take no room, so they don't count: with five shown, index 2
    // gives 0.4.
    const auto shown = std::ranges::count_if(items, [](const auto& item) { return item->IsActiveInScene(); });
    // The limit of 1 also holds when the index exceeds the number shown, or when none is shown and
    // the division gives infinity.
    return index <= 0 ? 0 : std::min(static_cast<float>(index) / static_cast<float>(shown), 1.f);
}

static Tween ScrollTo(ScrollView& view, Vector position, float duration, bool snapping) {
    const Tween scrolling = Tween::To<&ScrollView::Position, &ScrollView::SetPosition>(view, position, duration);
    const auto snap = [&view](float) {
        view.SetPosition({std::round(view.Position().x), std::round(view.Position().y)});
    };
    return snapping ? Tween(scrolling).OnStep(&view, snap) : scrolling;
}
Tween ScrollRectFocus::GlideTo(ScrollView& view, Vector position, float duration) {
    // Momentum left from a swipe would work against the tween.
    view.StopMovement();
    return ScrollTo(view, position, duration, false).InRealTime();
}
Tween ScrollRectFocus::DOHorizontalFocusOnItem(ScrollView& view, int index, float duration, bool snapping) {
    return ScrollTo(view, {GetFocusNormalizedValue(view, index), view.Position().y}, duration, snapping);
}
Tween ScrollRectFocus::DOVerticalFocusOnItem(ScrollView& view, int index, float duration, bool snapping) {
    return ScrollTo(view, {view.Position().x, GetFocusNormalizedValue(view, index)}, duration, snapping);
}
