#pragma once
#include "tween/Tween.h"

class ScrollView;

// Scrolls a list to one of its items.
namespace ScrollRectFocus {
float GetFocusNormalizedValue(const ScrollView& view, int index);  // 0 to 1
Tween DOHorizontalFocusOnItem(ScrollView& view, int index, float duration);
Tween DOVerticalFocusOnItem(ScrollView& view, int index, float duration);
}
