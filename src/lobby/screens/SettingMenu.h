#pragma once
#include "base/Event.h"
#include "scene/SceneObject.h"

// The menu over a battle or the lobby. So far it only pauses a battle and offers the way out of it.
class SettingMenu : public Component {
public:
    static void Describe(Description& menu);
    static SettingMenu* Instance() { return _instance; }

    void SetupForGameplay() {}
    void Show();
    void Hide();
    void OnClickQuitYes();

    Event<> OnClickRetreatEvent;  // the player gives the run up

private:
    void OnWake() override { _instance = this; }
    void OnStart() override;
    static inline Ref<SettingMenu> _instance;
    Ref<class Popup> _popup;
};
