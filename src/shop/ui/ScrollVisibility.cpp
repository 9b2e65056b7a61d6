#include "shop/ui/ScrollVisibility.h"
#include "ui/Widgets.h"

void ScrollVisibility::Describe(Description& visibility) {
    visibility.Fields<&ScrollVisibility::isCheckVisibility, &ScrollVisibility::topOffset,
                      &ScrollVisibility::bottomOffset, &ScrollVisibility::_scrollRect>();
}

void ScrollVisibility::OnWake() {
    if (!_scrollRect) _scrollRect = Object().GetInParents<ScrollView>();
    if (_scrollRect) _scrollRect->OnChangeEvent.Add<&ScrollVisibility::CheckVisibility>(this);
}

void ScrollVisibility::OnEnable() {
    AfterReal(0.1f, [this] { CheckVisibility(); });  // its list has put it in its place by then
}

void ScrollVisibility::CheckVisibility() {
    if (!isCheckVisibility || !_scrollRect) return;
    const auto item = Get<Rectangle>()->WorldCorners(), window = _scrollRect->viewport->WorldCorners();
    const bool isVisible = item[1].y >= window[0].y - bottomOffset && item[0].y <= window[1].y + topOffset;
    CanvasGroup& group = GetOrAdd<CanvasGroup>();
    group.alpha = isVisible ? 1 : 0;
    group.blocksInput = isVisible;
}
