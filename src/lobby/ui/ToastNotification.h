#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Singletons.h"

// A short message over the screen. It comes and goes on real time.
class ToastNotification : public Component {
public:
    static void Describe(Description& toast);
    Tween Show(std::string text, float stayDuration, Callback<> onComplete);

private:
    void Write(std::string text);

    Ref<class CanvasGroup> CanvasGroup;
    Ref<class Rectangle> _rectTransform, _chip;
    Ref<class Label> _text;
    Ref<class EzPoolObject> _ezPoolObject;
    float _startYPosition = 0, _endYPosition = 0;  // where it stays, and where it leaves to
    Tween sequence;
};

// ToastNotificationManager::Instance()->ShowToast("Not enough coins", 2)
class ToastNotificationManager : public SingletonNonpersistent<ToastNotificationManager> {
public:
    static void Describe(Description& manager);
    Tween ShowToast(std::string text, float stayDuration, Callback<> onComplete = {});  // runs while it stands

private:
    Ref<class EzPool> _toastPool;
};
