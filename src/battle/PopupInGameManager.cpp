#include "battle/PopupInGameManager.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"

void PopupInGameManager::AddPopupAction(Callback<> action) {
    _popupActions.push_back(std::move(action));
    OpenFirst();
}

void PopupInGameManager::RemovePopupAction() {
    _isPopupOpen = false;
    if (_popupActions.empty()) return;
    _popupActions.pop_front();
    OpenFirst();
}

// A menu or a revival comes first, and the end of the run ends the queue.
void PopupInGameManager::OpenFirst() {
    const auto* time = TimeManager::Instance();
    if (_isPopupOpen || (time && time->IsGamePaused()) || GameManager::IsInState(GameState::GameEnd)) return;
    std::erase_if(_popupActions, [](const Callback<>& action) { return !action; });  // whoever asked for it is gone
    if (_popupActions.empty()) return;
    _isPopupOpen = true;
    const auto open = _popupActions.front();  // it may close at once, or queue another one
    open();
}
