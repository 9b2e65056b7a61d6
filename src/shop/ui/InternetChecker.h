#pragma once
#include "scene/WiredEvent.h"

// A cover with a turning wheel over something that needs an ad, for as long as none is loaded.
class InternetChecker : public Component {
public:
    static void Describe(Description& checker);
    void Check();
    void OnRVLoadedEvent(bool isLoaded);

    WiredEvent<bool> OnEnabledEvent;

private:
    void OnWake() override;

    Ref<class CanvasGroup> _canvasGroup;  // of the cover
    Ref<SceneObject> _loaderAnimation;
    Ref<class Rectangle> _target;
};
