#include "battle/PopupInGameManager.h"

void PopupInGameManager::AddPopupAction(Callback<> action) {
    _popupActions.push_back(std::move(action));
    if (!_isPopupOpen) OpenFirst();
}

void PopupInGameManager::RemovePopupAction() {
    _isPopupOpen = false;
    if (_popupActions.empty()) return;
    _popupActions.pop_front();
    OpenFirst();
}

void PopupInGameManager::OpenFirst() {
    std::erase_if(_popupActions, [](const Callback<>& action) { return !action; });  // whoever asked for it is gone
    if (_popupActions.empty()) return;
    _isPopupOpen = true;
    const auto open = _popupActions.front();  // it may close at once, or queue another one
    open();
}
