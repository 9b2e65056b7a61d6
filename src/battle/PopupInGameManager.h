#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Singletons.h"
#include <deque>

// Shows the battle's popups one after another, while nobody else holds the battle: skill cards, the super chest.
class PopupInGameManager : public SingletonNonpersistent<PopupInGameManager> {
public:
    void AddPopupAction(Callback<> action);  // opens a popup, now or when its turn has come
    void RemovePopupAction();                // the open one has closed
    bool IsPopupOpen() const { return _isPopupOpen; }

private:
    void OnFrame() override { OpenFirst(); }
    void OpenFirst();

    std::deque<Callback<>> _popupActions;  // the open one first
    bool _isPopupOpen = false;
};
