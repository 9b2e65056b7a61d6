#include "toolkit/screen/ScrollRectFocus.h"
#include "base/Log.h"
#include "ui/Widgets.h"
#include <algorithm>

float ScrollRectFocus::GetFocusNormalizedValue(const ScrollView& view, int index) {
    const auto& items = view.content->Object().Children();
    if (index >= static_cast<int>(items.size())) {
        Log::Error("Index Out Of Range Exception : ", view.Object().name);
        return 0.f;
    }
    const auto shown = std::ranges::count_if(items, [](const auto& item) { return item->IsActiveInScene(); });
    return index <= 0 ? 0 : std::min(static_cast<float>(index) / static_cast<float>(shown), 1.f);
}

static Tween ScrollTo(ScrollView& view, Vector position, float duration) {
    return Tween::To<&ScrollView::Position, &ScrollView::SetPosition>(view, position, duration);
}
Tween ScrollRectFocus::DOHorizontalFocusOnItem(ScrollView& view, int index, float duration) {
    return ScrollTo(view, {GetFocusNormalizedValue(view, index), view.Position().y}, duration);
}
Tween ScrollRectFocus::DOVerticalFocusOnItem(ScrollView& view, int index, float duration) {
    return ScrollTo(view, {view.Position().x, GetFocusNormalizedValue(view, index)}, duration);
}
