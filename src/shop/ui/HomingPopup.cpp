#include "shop/ui/HomingPopup.h"
#include "ui/Widgets.h"

constexpr float HomingSeconds = 0.65f, HomingDip = -260, ScaleAtHome = 0.1f;

void HomingPopup::Describe(Description& popup) { popup.Required<&HomingPopup::_dim>(); }

void HomingPopup::OnWake() {
    Popup& popup = *Get<Popup>();
    popup.OnHiddenEvent.Add<&HomingPopup::OnHidden>(this);
    _restingPlace = popup.panel->Get<Rectangle>()->Place();
}

void HomingPopup::Show() {
    Popup& popup = *Get<Popup>();
    popup.Show();
    popup.panel->Get<Rectangle>()->SetPlace(_restingPlace);
    _dim->SetActive(true);
}

void HomingPopup::Hide(SceneObject* home, const Callback<>& onHidden) {
    CanvasGroup& group = GetOrAdd<CanvasGroup>();
    if (!Object().IsActive() || !group.isInteractable) return;
    _onHidden = onHidden;
    if (!home || !home->IsActiveInScene()) return Get<Popup>()->Hide();

    group.isInteractable = false;
    group.blocksInput = false;
    _dim->SetActive(false);
    SceneObject& panel = *Get<Popup>()->panel;
    Tweens::KillAll(panel);
    Tween::Jump(panel, home->WorldPosition(), HomingDip, 1, HomingSeconds).Along(InCubic).InRealTime();
    Tween::Scale(panel, ScaleAtHome, HomingSeconds).Along(InCubic).InRealTime().Then(this, [this] {
        Object().SetActive(false);
        OnHidden();
    });
}

void HomingPopup::OnHidden() { std::exchange(_onHidden, {})(); }
