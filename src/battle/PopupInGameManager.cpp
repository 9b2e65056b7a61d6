#include "battle/PopupInGameManager.h"

void PopupInGameManager::AddPopupAction(std::function<void()> action) {
    _popupActions.push_back(std::move(action));
    if (!_isPopupOpen) OpenFirst();
}

void PopupInGameManager::RemovePopupAction() {
    _isPopupOpen = false;
    if (_popupActions.empty()) return;
    _popupActions.pop_front();
    if (!_popupActions.empty()) OpenFirst();
}

void PopupInGameManager::OpenFirst() {
    _isPopupOpen = true;
    const auto open = _popupActions.front();    // it may close at once, or queue another one
    open();
}
