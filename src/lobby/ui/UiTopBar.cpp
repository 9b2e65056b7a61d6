/*
 * Shows or hides the bar through its canvas group's alpha and interactability, so the object
 * itself stays active.
 */
#include "lobby/ui/UiTopBar.h"
#include "ui/Canvas.h"

void UiTopBar::Describe(Description& bar) {
    bar.Required<&UiTopBar::_canvasGroup>();
    bar.Operations<&UiTopBar::ShowTopBar, &UiTopBar::HideTopBar>();
}

void UiTopBar::Show(bool isShown) {
    _canvasGroup->alpha = isShown ? 1 : 0;
    _canvasGroup->isInteractable = isShown;
}
