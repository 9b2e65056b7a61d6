#pragma once
#include "scene/SceneObject.h"

// Asks whether an unfinished run shall go on. Every run begins with its answer, which is no at once when there is
// nothing to resume.
class UiResumeUnfinishedGame : public Component {
public:
    static void Describe(Description& prompt);
    static inline Event<bool> ResumeChoiceMade;

    void OnClickYes();
    void OnClickNo();

private:
    void OnStart() override;

    Ref<class Popup> _popup;
    Ref<class Label> _waveText;
};
