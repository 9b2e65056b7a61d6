#include "lobby/ui/UILock.h"
#include "lobby/ui/ToastNotification.h"
#include "ui/Widgets.h"

void UILock::Describe(Description& lock) {
    lock.Required<&UILock::canvasGroup, &UILock::visualHolder>();
    lock.Fields<&UILock::targetButton, &UILock::unlockVFX, &UILock::unlockText, &UILock::toggleObjects,
                &UILock::duration, &UILock::message>();
    lock.Operations<&UILock::OnClickLock>();
}

void UILock::Init(bool shouldLock) {
    Object().SetActive(shouldLock);
    if (targetButton) targetButton->SetInteractable(!shouldLock);
    for (SceneObject& object : Living(toggleObjects)) object.SetActive(!shouldLock);
    if (!shouldLock) return;
    Tweens::KillAll(*visualHolder);
    visualHolder->rotation = {};
    visualHolder->SetActive(true);
    Cover(true);
}

void UILock::Cover(bool isCovered) {
    canvasGroup->blocksInput = isCovered;
    canvasGroup->isInteractable = isCovered;
}

void UILock::PlayUnlockAnimation(Callback<> onComplete) {
    Cover(false);
    Tween::PunchRotation(*visualHolder, 55, duration, 30, 0.3f)
        .Along(Linear)
        .InRealTime()
        .Then(this, [this, onComplete] {
            FinishUnlock();
            onComplete();
        });
}

void UILock::FinishUnlock() {
    if (unlockVFX) unlockVFX->Play();
    for (SceneObject& object : Living(toggleObjects)) {
        object.SetActive(true);
        Tween::PunchScale(object, {0.1f, 0.1f, 0.1f}, 0.3f).InRealTime();
    }
    if (targetButton) targetButton->SetInteractable(true);
    visualHolder->SetActive(false);
    if (unlockText) unlockText->Object().SetActive(false);
}

void UILock::OnClickLock() {
    Tweens::CompleteAll(*visualHolder);
    Tween::PunchRotation(*visualHolder, 16, 0.3f).InRealTime();
    auto* toasts = ToastNotificationManager::Instance();
    if (toasts && !message.empty()) toasts->ShowToast(message, 1);
}
