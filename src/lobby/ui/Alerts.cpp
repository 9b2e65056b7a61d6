#include "lobby/ui/Alerts.h"

void AlertTrackerUI::Describe(Description& tracker) {
    tracker.Fields<&AlertTrackerUI::_alertType>();
    tracker.Required<&AlertTrackerUI::_holder>();
}

void AlertTrackerUI::OnStart() {
    _holder->SetActive(false);
    AlertTrackerManager::OnAlertEvent.Add<&AlertTrackerUI::OnAlert>(this);
}

void AlertTrackerUI::OnAlert(AlertType type, bool isActive) {
    if (type != _alertType) return;
    IsActive = isActive;
    _holder->SetActive(isActive);
}

void UiAlertTracker::Describe(Description& marker) {
    marker.Required<&UiAlertTracker::_basicAlert, &UiAlertTracker::_upgradeAlert>();
}

void UiAlertTracker::ActivateAlert(AlertType type, SceneObject* caller) {
    _alertCaller = caller;
    if (type != AlertType::Basic && type != AlertType::Upgrade) return;
    _basicAlert->SetActive(type == AlertType::Basic);
    _upgradeAlert->SetActive(type == AlertType::Upgrade);
}

void UiAlertTracker::DeactivateAlert(AlertType, SceneObject* caller) {
    _alertCaller = caller;
    _basicAlert->SetActive(false);
    _upgradeAlert->SetActive(false);
}
