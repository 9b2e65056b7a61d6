#pragma once
#include "scene/SceneObject.h"

enum class AlertType { Basic, Upgrade, Shop };

// Tells all red dots of a kind whether there is something to fetch.
struct AlertTrackerManager {
    static void SetActive(AlertType type, bool isActive) { OnAlertEvent.Raise(type, isActive); }
    static inline Event<AlertType, bool> OnAlertEvent;
};

// The red dot of a lobby button that listens for one kind of alert.
class AlertTrackerUI : public Component {
public:
    static void Describe(Description& tracker);
    bool IsActive = false;

private:
    void OnStart() override;
    void OnAlert(AlertType type, bool isActive);

    AlertType _alertType = AlertType::Basic;
    Ref<SceneObject> _holder;
};

// A marker that its owner sets: a red dot, or an arrow for what can be upgraded. See widgets/Alert.
class UiAlertTracker : public Component {
public:
    static void Describe(Description& marker);
    void ActivateAlert(AlertType type, SceneObject* caller = nullptr);
    void DeactivateAlert(AlertType type = AlertType::Basic, SceneObject* caller = nullptr);  // hides both

private:
    Ref<SceneObject> _basicAlert, _upgradeAlert;
    Ref<SceneObject> _alertCaller;  // who set it last
};
