#pragma once
#include "scene/SceneObject.h"
#include "toolkit/Callback.h"

// The padlock over something that is still closed. A touch on it says why.
class UILock : public Component {
public:
    static void Describe(Description& lock);
    void Init(bool shouldLock);
    void PlayUnlockAnimation(Callback<> onComplete = {});  // real time
    void SetMessage(std::string text) { message = std::move(text); }
    void OnClickLock();

    std::string message;  // as the player reads it

private:
    void FinishUnlock();
    void Cover(bool isCovered);

    Ref<class CanvasGroup> canvasGroup;
    Ref<SceneObject> visualHolder;  // the padlock itself
    Ref<class Button> targetButton;
    Ref<class ParticleEffect> unlockVFX;
    Ref<class Label> unlockText;
    std::vector<Ref<SceneObject>> toggleObjects;  // only shown while it is open
    float duration = 1;                           // seconds in which it shakes itself open
};
