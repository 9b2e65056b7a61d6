#pragma once

class CanvasGroup;
class UIOptionItem;

// The luck that skills bring to a run: it halves prices.
struct LuckSystem {
    static bool IsLucky();
    static void TryActivateLuck(UIOptionItem& slot);  // of a new offer, once
    static bool TryToGive(UIOptionItem& slot);        // an artifact may make it a gift
    static void ShowFloater(CanvasGroup& floater);    // a sign that pops up, rises and fades
};
