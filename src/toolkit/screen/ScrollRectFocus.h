#pragma once

class ScrollView;

// Scrolls a list to one of its items.
namespace ScrollRectFocus {
float GetFocusNormalizedValue(const ScrollView& view, int index);  // 0 to 1
Tween GlideTo(ScrollView& view, Vector position, float duration);  // in real time, whatever swing it had
// Snapping, it only ever stands at one of its ends.
Tween DOHorizontalFocusOnItem(ScrollView& view, int index, float duration, bool snapping = false);
Tween DOVerticalFocusOnItem(ScrollView& view, int index, float duration, bool snapping = false);
}
