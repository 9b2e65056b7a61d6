#include "services/ui/AdBreakDialog.h"
#include "lobby/ui/ToastNotification.h"
#include "services/AdsSelfManager.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Canvas.h"

void AdBreakDialog::Describe(Description& dialog) {
    dialog.Required<&AdBreakDialog::_canvasGroup>();
    dialog.Fields<&AdBreakDialog::_seconds>();
}

void AdBreakDialog::OnWake() {
    AdsSelfManager::OnAdBreakEvent.Add<&AdBreakDialog::Show>(this);
    AdsSelfManager::OnNotReadyEvent.Add<&AdBreakDialog::ShowNotReady>(this);
}

void AdBreakDialog::Show(const Callback<>& action) {
    VNTExtension::ToggleCanvasGroup(*_canvasGroup, true, 0.5f);
    _hideAction = action;
    AfterReal(_seconds, [this] { Hide(); });
}

void AdBreakDialog::Hide() {
    VNTExtension::ToggleCanvasGroup(*_canvasGroup, false, 0.3f);
    std::exchange(_hideAction, {})();
}

void AdBreakDialog::ShowNotReady() {
    if (auto* toasts = ToastNotificationManager::Instance()) toasts->ShowToast(Translated("tips.ad_fail"), 3);
}
